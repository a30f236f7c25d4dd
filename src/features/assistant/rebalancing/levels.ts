/*
 * Fetches the leverage of contracts for each side, offers it as a query and compares two results.
 */
import { queryOptions } from '@tanstack/react-query';
import { integer, lenientList, record } from '@/lib/read';
import { dataOrThrow, post, untilLoaded } from '@/net/http';
import type { LevelsByContract } from './request';

const readLevels = lenientList(
  record({ contractId: integer, nowLevel: integer, sellNowLevel: integer }),
);

/** The present leverage of contracts; throws unless that of each is known. */
export async function fetchLevels(contractIds: readonly number[]): Promise<LevelsByContract> {
  // Without contracts there is nothing to ask for, so no request is sent.
  if (contractIds.length === 0) return new Map();
  const levels = await post('/futures/api/user/batch_get_user_level', {
    body: { contractIds },
    read: readLevels,
  }).then(dataOrThrow);
  const known = new Map(
    levels.map(({ contractId, nowLevel, sellNowLevel }) => [
      contractId,
      { long: nowLevel, short: sellNowLevel },
    ]),
  );
  // The response may lack a contract, and a partial map would leave callers with an unknown
  // leverage.
  if (!contractIds.every((id) => known.has(id))) throw new Error('some leverage unknown');
  return known;
}

/** For a sheet that is open; what leaves is compared with what holds then. */
export const levelsQuery = (contractIds: readonly number[]) =>
  queryOptions({
    queryKey: ['assistant', 'levels', contractIds],
    queryFn: () => fetchLevels(contractIds),
    staleTime: 0,
    gcTime: 0,
    ...untilLoaded,
  });

/**
 * Checks only the contracts in `some`; further ones in `others` don't matter, and an empty `some`
 * matches anything.
 */
export const sameLevels = (some: LevelsByContract, others: LevelsByContract): boolean =>
  [...some].every(([id, { long, short }]) => {
    const other = others.get(id);
    // A contract missing from `others` fails the first comparison, so `other.short` is read only
    // if `other` exists.
    return other?.long === long && other.short === short;
  });
