import type { Decimal } from '../decimal';

/** What there is to say before a coupon begins. Only the first two let it begin. */
export type ActivationCheck =
  | 'normal'
  | 'replaceExistingTrial'
  | 'hasDeductionCoupon'
  | 'insufficientFuturesBalance'
  | 'hasFrozenTrialPosition';

interface Situation {
  /** The user's own USDT in the futures account; null while nobody knows. */
  readonly principal: Decimal | null;
  /** What positions hold of the bonus in use. */
  readonly frozen: Decimal;
  /** The kind of the coupon in use; null for none. */
  readonly active: string | null;
}

const TRIAL_FUNDS = 'COUPON_TRIAL_FUNDS';
const DEDUCTION = 'COUPON_DEDUCTION';

/** Money to trade with. */
export const isTrialKind = (type: string): boolean =>
  [TRIAL_FUNDS, 'COUPON_SUPER_TRIAL_FUNDS', 'COUPON_TRADING_BONUS'].includes(type);

export function checkActivation(
  { type, value }: { readonly type: string; readonly value: Decimal },
  { principal, frozen, active }: Situation,
): ActivationCheck {
  if (type === TRIAL_FUNDS && principal?.lt(value)) return 'insufficientFuturesBalance';
  if (frozen.gt(0)) return 'hasFrozenTrialPosition';
  if (active === null) return 'normal';
  return isTrialKind(type) && active === DEDUCTION ? 'hasDeductionCoupon' : 'replaceExistingTrial';
}
