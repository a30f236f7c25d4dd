import { queryOptions } from '@tanstack/react-query';
import { anything } from '@/lib/read';
import { post, RequestError, shortCacheTime } from '@/net/http';

const LOCKED = '101169';
/**
 * Other endpoints also use "200" for success. Here it doesn't mean that withdrawals are unlocked.
 */
const UNLOCKED = '0';

export interface WithdrawalLock {
  readonly isLocked: boolean;
  /** Reason and end of the lock, in the exchange's own words. */
  readonly message: string;
}

/**
 * Whether withdrawals are locked. If a check fails, the previous result stays. As long as there is
 * none, the exchange decides when a withdrawal is sent.
 */
export const withdrawalLockQuery = queryOptions({
  ...shortCacheTime,
  queryKey: ['withdrawalLock'],
  staleTime: 0,
  queryFn: async ({ signal }): Promise<WithdrawalLock> => {
    const path = '/spot/api/finance/check_user_withdraw_locked';
    const result = await post(path, { body: {}, read: anything, signal });
    if (result.code === LOCKED) return { isLocked: true, message: result.msg };
    if (result.code !== UNLOCKED) throw new RequestError(result.code, result.msg);
    return { isLocked: false, message: '' };
  },
});

export const isLockedCode = (code: string): boolean => code === LOCKED;
