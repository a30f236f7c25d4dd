import { queryOptions } from '@tanstack/react-query';
import {
  decimalZeroIfMissing,
  flag,
  flagOrFalse,
  orElse,
  record,
  strictDecimalOrZero,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post, shortCacheTime } from '@/net/http';

const readCosts = record({
  defaultFee: strictDecimalOrZero,
  withdraw_min: strictDecimalOrZero,
  withdraw_max: strictDecimalOrZero,
  /** Notes about this network, in the exchange's own words. */
  mainChainNameTip: textOrEmpty,
});

export type WithdrawalCosts = ReturnType<typeof readCosts>;

const COSTS = ['withdrawalCosts'];

/**
 * Loads the fee and the limits of a withdrawal. `symbol` is the `name` of a network or of a coin.
 */
export const withdrawalCostsQuery = (symbol: string) =>
  queryOptions({
    ...shortCacheTime,
    queryKey: [...COSTS, symbol],
    staleTime: 0,
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await post('/spot/api/cost/GetcostV3', { body: { symbol }, read: readCosts, signal }),
      ),
  });

const readAllowance = record({
  /** Limit for 24 hours, in the coin. `canUseAmount` is what is left of it. */
  withdrawAmount: strictDecimalOrZero,
  canUseAmount: strictDecimalOrZero,
  unlimitedUseAmount: flagOrFalse,
  /** Whether the user already has the highest VIP level. */
  maxVipLevel: orElse(flag, true),
  /** Increase of the limit after identity verification, in USDT. */
  kycRewardWithdrawalQuota: decimalZeroIfMissing,
});

export type Allowance = ReturnType<typeof readAllowance>;

const ALLOWANCE = ['withdrawalAllowance'];

export const allowanceQuery = (coin: string) =>
  queryOptions({
    ...shortCacheTime,
    queryKey: [...ALLOWANCE, coin],
    staleTime: 0,
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await post('/spot/api/sumsub/get_equity', {
          body: { symbol: coin || 'usdt' },
          read: readAllowance,
          signal,
        }),
      ),
  });

/**
 * For `invalidateQueries`, after anything that changes the limits, such as a cancelled withdrawal
 * or an identity verification.
 */
export const withdrawalLimitQueryFilters = [{ queryKey: COSTS }, { queryKey: ALLOWANCE }] as const;
