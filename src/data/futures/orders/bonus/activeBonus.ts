import { queryOptions } from '@tanstack/react-query';
import { DAY, parseDateTime } from '@/lib/dates';
import {
  decimalOrNull,
  looseDecimalOrNull,
  optional,
  type Reader,
  record,
  textOrNull,
} from '@/lib/read';
import type { FuturesBonus } from '@/lib/transfers';
import {
  dataOrThrow,
  get,
  isUndecided,
  responseIsSuccess,
  serverNowMs,
  shortCacheTime,
} from '@/net/http';

/**
 * Bonus or coupon that the exchange has given the user for trading, with the exchange's field
 * names.
 */
export interface ActiveBonus extends FuturesBonus {
  readonly couponId: string | null;
  /** Coin in which the bonus pays. */
  readonly symbol: string | null;
  /**
   * Percentage that the bonus pays. The first of these three fields that is above 0 counts.
   * `realMarginRatio` is the percentage that the user pays.
   */
  readonly bonusRatio: string | null;
  readonly percentage: string | null;
  readonly realMarginRatio: string | null;
  /** In milliseconds. */
  readonly expireAt: number | null;
  /** JSON strings: the contracts that the bonus can pay for, and `{ maxLeverage }`. */
  readonly symbolConfig: string | null;
  readonly leverageConfig: string | null;
}

/** The exchange sends either a date or milliseconds. */
const readTime: Reader<number | null> = (value) => {
  const time = textOrNull(value) ?? '';
  return Number(time) || parseDateTime(time) || null;
};

const readBonus = optional(
  record<ActiveBonus>({
    couponId: textOrNull,
    couponType: textOrNull,
    symbol: textOrNull,
    availableBonus: looseDecimalOrNull,
    availableAmount: looseDecimalOrNull,
    frozenAmount: looseDecimalOrNull,
    amountTotal: looseDecimalOrNull,
    amountUsed: looseDecimalOrNull,
    bonusRatio: decimalOrNull,
    percentage: decimalOrNull,
    realMarginRatio: decimalOrNull,
    expireAt: readTime,
    symbolConfig: textOrNull,
    leverageConfig: textOrNull,
  }),
);

/**
 * Fetches the bonus or coupon in use. Null if there is none, in which case the exchange may also
 * refuse the request.
 */
async function fetchBonus(path: string, signal: AbortSignal): Promise<ActiveBonus | null> {
  const result = await get(path, { read: readBonus as Reader<ActiveBonus | null>, signal });
  if (isUndecided(result)) return dataOrThrow(result);
  return responseIsSuccess(result) ? result.data : null;
}

export const isBonusExpired = ({ expireAt }: ActiveBonus) =>
  expireAt !== null && expireAt <= serverNowMs();

const MIN_REFETCH_MS = 5000;

/**
 * Returns the `refetchInterval` for a bonus: until it expires, and then every few seconds until the
 * exchange has removed it. False if it doesn't expire within a day.
 */
export function bonusRefetchInterval(bonus: ActiveBonus | null | undefined): number | false {
  if (!bonus?.expireAt) return false;
  const remainingMs = bonus.expireAt - serverNowMs();
  return remainingMs < DAY && Math.max(remainingMs, MIN_REFETCH_MS);
}

/** Bonus that can pay for a new position. */
export const activeBonusQuery = queryOptions({
  ...shortCacheTime,
  queryKey: ['activeBonus'],
  staleTime: 0,
  queryFn: ({ signal }) => fetchBonus('/futures/api/api/bonus/get_active_bonus', signal),
});

/** Coupon that pays a part of the trading fees. */
export const feeCouponQuery = queryOptions({
  ...shortCacheTime,
  queryKey: ['feeCoupon'],
  staleTime: 0,
  queryFn: ({ signal }) =>
    fetchBonus('/futures/api/api/coupon_deduction/get_active_coupon', signal),
});
