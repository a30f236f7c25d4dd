import { queryOptions } from '@tanstack/react-query';
import { anything } from '@/lib/read';
import { post, RequestError, soonForgotten } from '@/net/http';

const LOCKED = '101169';
/** Elsewhere "200" is a success too; here it says nothing of a lock. */
const UNLOCKED = '0';

export interface WithdrawalLock {
  readonly isLocked: boolean;
  /** Why, and until when, in the exchange's words. */
  readonly message: string;
}

/**
 * Whether anything may leave the account. After a failed check the last answer stays; while there is
 * none, the exchange decides when something is sent.
 */
export const withdrawalLockQuery = queryOptions({
  ...soonForgotten,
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
