import { toDecimalOrZero } from '@/lib/decimal';
import { availableBonusAmount, type FuturesBonus } from '@/lib/transfers';
import type { Coupon } from '../Coupon';

export interface FundsInUse {
  readonly type: string;
  /** Remaining amount. It is lost when the next coupon is activated. Null if unknown. */
  readonly rest: string | null;
}

/**
 * Returns the funds that activating a coupon would replace, or null if there are none. A bonus
 * without a coupon is replaced, too.
 */
export function fundsInUse(
  coupon: Pick<Coupon, 'type' | 'remainAmount' | 'couponValue'> | null,
  bonus: Pick<FuturesBonus, 'couponType' | 'availableBonus' | 'availableAmount'> | null,
): FundsInUse | null {
  if (coupon) return { type: coupon.type, rest: coupon.remainAmount ?? coupon.couponValue };
  if (!bonus) return null;
  const rest = availableBonusAmount(bonus);
  const isUsedUp = rest !== null && !toDecimalOrZero(rest).gt(0);
  return isUsedUp ? null : { type: bonus.couponType ?? '', rest };
}

/** Returns whether the user would now lose other funds, or more, than they were asked about. */
export const losesMore = (now: FundsInUse | null, asked: FundsInUse | null): boolean =>
  now !== null &&
  (now.type !== asked?.type || toDecimalOrZero(now.rest).gt(toDecimalOrZero(asked.rest)));
