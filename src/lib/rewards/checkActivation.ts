import type { Decimal } from '../decimal';

/**
 * Result of the check before a coupon is activated. Only `normal` and `replaceExistingTrial` allow
 * it.
 */
export type ActivationCheck =
  | 'normal'
  | 'replaceExistingTrial'
  | 'hasDeductionCoupon'
  | 'insufficientFuturesBalance'
  | 'hasFrozenTrialPosition';

interface Situation {
  /** The user's own USDT in the futures account. Null if unknown. */
  readonly principal: Decimal | null;
  /** Part of the active bonus that positions use. */
  readonly frozen: Decimal;
  /** Type of the active coupon. Null if there is none. */
  readonly active: string | null;
}

const TRIAL_FUNDS = 'COUPON_TRIAL_FUNDS';
const DEDUCTION = 'COUPON_DEDUCTION';

/** Returns whether a coupon of this type contains funds for trading. */
export const isTradingFundsType = (type: string): boolean =>
  [TRIAL_FUNDS, 'COUPON_SUPER_TRIAL_FUNDS', 'COUPON_TRADING_BONUS'].includes(type);

export function checkActivation(
  { type, value }: { readonly type: string; readonly value: Decimal },
  { principal, frozen, active }: Situation,
): ActivationCheck {
  if (type === TRIAL_FUNDS && principal?.lt(value)) return 'insufficientFuturesBalance';
  if (frozen.gt(0)) return 'hasFrozenTrialPosition';
  if (active === null) return 'normal';
  return isTradingFundsType(type) && active === DEDUCTION
    ? 'hasDeductionCoupon'
    : 'replaceExistingTrial';
}
