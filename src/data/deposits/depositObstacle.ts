import { queryOptions } from '@tanstack/react-query';
import { integer, optional, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { currentSession, refreshSignedInUser } from '@/session';

const SUB_ACCOUNT = 2;
const OPEN = 2;

const readEquity = record({ depositStatus: optional(integer) });

/** Why an account can't deposit, as the exchange sees it now. */
export type DepositObstacle = 'notOpen' | 'subAccount';

const mayDepositAsSub = () => currentSession().user?.subUserDepositOpen === OPEN;

/** Null when nothing is in the way. Throws while nobody knows. */
export async function fetchDepositObstacle(signal?: AbortSignal): Promise<DepositObstacle | null> {
  if (currentSession().user?.isSub === SUB_ACCOUNT) {
    // Its owner may have allowed it since.
    if (!mayDepositAsSub()) dataOrThrow(await refreshSignedInUser());
    return mayDepositAsSub() ? null : 'subAccount';
  }
  const request = { body: {}, read: readEquity, ...(signal && { signal }) };
  const { depositStatus } = dataOrThrow(await post('/spot/api/sumsub/get_equity', request));
  return depositStatus === OPEN ? null : 'notOpen';
}

/** For the page with the address, which links lead to as well. */
export const depositObstacleQuery = queryOptions({
  queryKey: ['depositObstacle'],
  staleTime: 0,
  queryFn: ({ signal }) => fetchDepositObstacle(signal),
});
