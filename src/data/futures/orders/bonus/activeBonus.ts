import { queryOptions } from '@tanstack/react-query';
import { DAY, parseDateTime } from '@/lib/dates';
import { decimalOrNull, optional, type Reader, record, sumOrNull, textOrNull } from '@/lib/read';
import type { GivenBonus } from '@/lib/transfers';
import {
  dataOrThrow,
  get,
  isUnanswered,
  responseIsSuccess,
  serverNowMs,
  soonForgotten,
} from '@/net/http';

/** Money or a coupon that the exchange has given to trade with, under its own names. */
export interface ActiveBonus extends GivenBonus {
  readonly couponId: string | null;
  /** The coin that it pays in. */
  readonly symbol: string | null;
  /** The part that it pays, in percent: the first that is given counts. */
  readonly bonusRatio: string | null;
  readonly percentage: string | null;
  readonly realMarginRatio: string | null;
  /** In milliseconds. */
  readonly expireAt: number | null;
  /** JSON texts: the contracts that it pays for, and `{ maxLeverage }`. */
  readonly symbolConfig: string | null;
  readonly leverageConfig: string | null;
}

/** Sent as a date or as its milliseconds. */
const readTime: Reader<number | null> = (value) => {
  const sent = textOrNull(value) ?? '';
  return Number(sent) || parseDateTime(sent) || null;
};

const readBonus = optional(
  record<ActiveBonus>({
    couponId: textOrNull,
    couponType: textOrNull,
    symbol: textOrNull,
    availableBonus: sumOrNull,
    availableAmount: sumOrNull,
    frozenAmount: sumOrNull,
    amountTotal: sumOrNull,
    amountUsed: sumOrNull,
    bonusRatio: decimalOrNull,
    percentage: decimalOrNull,
    realMarginRatio: decimalOrNull,
    expireAt: readTime,
    symbolConfig: textOrNull,
    leverageConfig: textOrNull,
  }),
);

/** What is in use; null when there is nothing, which a refusal says too. */
async function ask(path: string, signal: AbortSignal): Promise<ActiveBonus | null> {
  const result = await get(path, { read: readBonus as Reader<ActiveBonus | null>, signal });
  if (isUnanswered(result)) return dataOrThrow(result);
  return responseIsSuccess(result) ? result.data : null;
}

export const hasEnded = ({ expireAt }: ActiveBonus) =>
  expireAt !== null && expireAt <= serverNowMs();

const ASK_AGAIN_MS = 5000;

/** For `refetchInterval`: when a bonus is over, and then until the exchange has taken it back. */
export function untilEnd(bonus: ActiveBonus | null | undefined): number | false {
  if (!bonus?.expireAt) return false;
  const left = bonus.expireAt - serverNowMs();
  return left < DAY && Math.max(left, ASK_AGAIN_MS);
}

/** The bonus that can pay for a new position. */
export const activeBonusQuery = queryOptions({
  ...soonForgotten,
  queryKey: ['activeBonus'],
  staleTime: 0,
  queryFn: ({ signal }) => ask('/futures/api/api/bonus/get_active_bonus', signal),
});

/** The coupon that pays a part of the trading fees. */
export const feeCouponQuery = queryOptions({
  ...soonForgotten,
  queryKey: ['feeCoupon'],
  staleTime: 0,
  queryFn: ({ signal }) => ask('/futures/api/api/coupon_deduction/get_active_coupon', signal),
});
