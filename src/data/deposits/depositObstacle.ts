import { queryOptions } from '@tanstack/react-query';
import { integer, optional, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { currentSession } from '@/session';

const SUB_ACCOUNT = 2;
const OPEN = 2;

const readEquity = record({ depositStatus: optional(integer) });

/** Why an account can't deposit, as the exchange sees it now. */
export type DepositObstacle = 'notOpen' | 'subAccount';

/** Null when nothing is in the way. Throws while nobody knows. */
export async function fetchDepositObstacle(signal?: AbortSignal): Promise<DepositObstacle | null> {
  const { user } = currentSession();
  if (user?.isSub === SUB_ACCOUNT) return user.subUserDepositOpen === OPEN ? null : 'subAccount';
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
