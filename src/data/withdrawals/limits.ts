import { queryOptions } from '@tanstack/react-query';
import {
  amountText,
  decimalOrZero,
  flag,
  flagOrFalse,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post, soonForgotten } from '@/net/http';

const readCosts = record({
  defaultFee: amountText,
  withdraw_min: amountText,
  withdraw_max: amountText,
  /** What to mind on this network, in the exchange's words. */
  mainChainNameTip: textOrEmpty,
});

export type WithdrawalCosts = ReturnType<typeof readCosts>;

const COSTS = ['withdrawalCosts'];

/** What a withdrawal costs and its limits, by the `name` of a network or of a coin. */
export const withdrawalCostsQuery = (symbol: string) =>
  queryOptions({
    ...soonForgotten,
    queryKey: [...COSTS, symbol],
    staleTime: 0,
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await post('/spot/api/cost/GetcostV3', { body: { symbol }, read: readCosts, signal }),
      ),
  });

const readAllowance = record({
  /** For 24 hours, and what is left of it, in the coin. */
  withdrawAmount: amountText,
  canUseAmount: amountText,
  unlimitedUseAmount: flagOrFalse,
  maxVipLevel: orElse(flag, true),
  /** What passing the identity check adds, in USDT. */
  kycRewardWithdrawalQuota: decimalOrZero,
});

export type Allowance = ReturnType<typeof readAllowance>;

const ALLOWANCE = ['withdrawalAllowance'];

export const allowanceQuery = (coin: string) =>
  queryOptions({
    ...soonForgotten,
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

/** For `invalidateQueries`, after something has left, come back or been refused. */
export const withdrawalLimits = [{ queryKey: COSTS }, { queryKey: ALLOWANCE }] as const;
