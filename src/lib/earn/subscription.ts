import { Decimal, maxDecimal, minDecimal } from '../decimal';
import { EARN_DECIMALS } from './interest';

const ZERO = new Decimal(0);

/** Limits of a product for one user. */
export interface SubscriptionLimits {
  readonly minPurchaseAmount: Decimal;
  readonly maxPurchaseAmount: Decimal;
  /** Amount that the user has already subscribed. */
  readonly positionAmount: Decimal;
}

export type SubscriptionProblem =
  'lessThanMinPurchaseAmount' | 'exceedMaxPurchaseAmount' | 'exceedSpotAvailable';

/** Returns how much more of the product the user can subscribe. */
export const remainingQuota = ({
  maxPurchaseAmount,
  positionAmount,
}: SubscriptionLimits): Decimal => maxDecimal(maxPurchaseAmount.minus(positionAmount), ZERO);

/** Returns the first reason why the amount can't be subscribed, or null. */
export function checkSubscription(
  amount: Decimal,
  limits: SubscriptionLimits,
  balance: Decimal,
): SubscriptionProblem | null {
  if (!amount.gt(0) || amount.lt(limits.minPurchaseAmount)) return 'lessThanMinPurchaseAmount';
  if (amount.gt(remainingQuota(limits))) return 'exceedMaxPurchaseAmount';
  return amount.gt(balance) ? 'exceedSpotAvailable' : null;
}

export const maxSubscription = (limits: SubscriptionLimits, balance: Decimal): Decimal =>
  minDecimal(remainingQuota(limits), balance).toDecimalPlaces(EARN_DECIMALS, Decimal.ROUND_DOWN);

/**
 * Returns the amount that an automatic subscription takes from a balance: as much as possible, or 0
 * if that is less than the minimum.
 */
export function autoSubscriptionAmount(limits: SubscriptionLimits, balance: Decimal): Decimal {
  const max = maxSubscription(limits, balance);
  return checkSubscription(max, limits, balance) ? ZERO : max;
}
