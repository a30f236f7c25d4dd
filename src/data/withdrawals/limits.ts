import { queryOptions } from '@tanstack/react-query';
import {
  decimalText,
  flag,
  flagOrFalse,
  optional,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

/** What is left out is 0; what can't be read isn't known. */
const amount: Reader<string> = (value) => (value === '' ? '0' : optional(decimalText, '0')(value));

const readCosts = record({
  defaultFee: amount,
  withdraw_min: amount,
  withdraw_max: amount,
  /** What to mind on this network, in the exchange's words. */
  mainChainNameTip: textOrEmpty,
});

export type WithdrawalCosts = ReturnType<typeof readCosts>;

const COSTS = ['withdrawalCosts'];

/** What a withdrawal costs and its limits, by the `name` of a network or of a coin. */
export const withdrawalCostsQuery = (symbol: string) =>
  queryOptions({
    queryKey: [...COSTS, symbol],
    staleTime: 0,
    queryFn: async ({ signal }) =>
      dataOrThrow(
        await post('/spot/api/cost/GetcostV3', { body: { symbol }, read: readCosts, signal }),
      ),
  });

const readAllowance = record({
  /** For 24 hours, and what is left of it, in the coin. */
  withdrawAmount: amount,
  canUseAmount: amount,
  unlimitedUseAmount: flagOrFalse,
  maxVipLevel: optional(flag, true),
  /** What passing the identity check adds, in USDT. */
  kycRewardWithdrawalQuota: amount,
});

export type Allowance = ReturnType<typeof readAllowance>;

const ALLOWANCE = ['withdrawalAllowance'];

export const allowanceQuery = (coin: string) =>
  queryOptions({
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
