import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { availableBonusAmount, type FuturesBonus } from '@/lib/transfers';
import type { Coupon } from '../Coupon';

export interface FundsInUse {
  readonly type: string;
  /** Remaining amount. It is lost when the next coupon is activated. Null if unknown. */
  readonly remaining: string | null;
}

/**
 * Returns the funds that activating a coupon would replace, or null if there are none. A bonus
 * without a coupon is replaced, too.
 */
export function fundsInUse(
  coupon: Pick<Coupon, 'type' | 'remainAmount' | 'couponValue'> | null,
  bonus: Pick<FuturesBonus, 'couponType' | 'availableBonus' | 'availableAmount'> | null,
): FundsInUse | null {
  if (coupon) return { type: coupon.type, remaining: coupon.remainAmount ?? coupon.couponValue };
  if (!bonus) return null;
  const remaining = availableBonusAmount(bonus);
  const isUsedUp = remaining !== null && !toDecimalOrZero(remaining).gt(0);
  return isUsedUp ? null : { type: bonus.couponType ?? '', remaining };
}

/**
 * Returns whether the user would now lose other funds, or more, than they have confirmed. An amount
 * that has become unknown counts as more.
 */
export const losesMore = (current: FundsInUse | null, confirmed: FundsInUse | null): boolean =>
  current !== null &&
  (current.type !== confirmed?.type ||
    (current.remaining !== confirmed.remaining &&
      !tryParseDecimal(current.remaining)?.lte(toDecimalOrZero(confirmed.remaining))));
