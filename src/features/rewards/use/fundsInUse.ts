import { toDecimalOrZero } from '@/lib/decimal';
import { freeOfBonus, type GivenBonus } from '@/lib/transfers';
import type { Coupon } from '../Coupon';

export interface FundsInUse {
  readonly type: string;
  /** What the next coupon would take away; null while nobody knows. */
  readonly rest: string | null;
}

/** Null for nothing. A bonus can also come without a coupon: its rest is lost just the same. */
export function fundsInUse(
  coupon: Pick<Coupon, 'type' | 'remainAmount' | 'couponValue'> | null,
  bonus: Pick<GivenBonus, 'couponType' | 'availableBonus' | 'availableAmount'> | null,
): FundsInUse | null {
  if (coupon) return { type: coupon.type, rest: coupon.remainAmount ?? coupon.couponValue };
  if (!bonus) return null;
  const rest = freeOfBonus(bonus);
  const isUsedUp = rest !== null && !toDecimalOrZero(rest).gt(0);
  return isUsedUp ? null : { type: bonus.couponType ?? '', rest };
}

/** Whether the next coupon takes away something else than the user was asked about, or more of it. */
export const losesMore = (now: FundsInUse | null, asked: FundsInUse | null): boolean =>
  now !== null &&
  (now.type !== asked?.type || toDecimalOrZero(now.rest).gt(toDecimalOrZero(asked.rest)));
