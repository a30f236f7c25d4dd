import { queryOptions } from '@tanstack/react-query';
import { integer, lenientList, record } from '@/lib/read';
import { dataOrThrow, post, retryUntilLoaded } from '@/net/http';
import type { LeverageByContract } from './rebalancingBody';

const readLevels = lenientList(
  record({ contractId: integer, nowLevel: integer, sellNowLevel: integer }),
);

/** Fetches the present leverage of the contracts. Throws if the response lacks one of them. */
export async function fetchLeverage(contractIds: readonly number[]): Promise<LeverageByContract> {
  if (contractIds.length === 0) return new Map();
  const levels = await post('/futures/api/user/batch_get_user_level', {
    body: { contractIds },
    read: readLevels,
  }).then(dataOrThrow);
  const leverageByContract = new Map(
    levels.map(({ contractId, nowLevel, sellNowLevel }) => [
      contractId,
      { long: nowLevel, short: sellNowLevel },
    ]),
  );
  if (!contractIds.every((id) => leverageByContract.has(id)))
    throw new Error('The response lacks the leverage of a contract');
  return leverageByContract;
}

/**
 * Leverage that is displayed in the open sheet. Before the steps are sent, the leverage is fetched
 * again and compared.
 */
export const leverageQuery = (contractIds: readonly number[]) =>
  queryOptions({
    queryKey: ['assistant', 'levels', contractIds],
    queryFn: () => fetchLeverage(contractIds),
    staleTime: 0,
    gcTime: 0,
    ...retryUntilLoaded,
  });

export const isSameLeverage = (
  leverage: LeverageByContract,
  otherLeverage: LeverageByContract,
): boolean =>
  [...leverage].every(([id, { long, short }]) => {
    const other = otherLeverage.get(id);
    return other?.long === long && other.short === short;
  });
