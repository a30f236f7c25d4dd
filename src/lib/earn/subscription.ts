import { Decimal, maxDecimal, minDecimal } from '../decimal';
import { EARN_DECIMALS } from './interest';

const ZERO = new Decimal(0);

/** What a product takes of a user. */
export interface SubscriptionLimits {
  readonly minPurchaseAmount: Decimal;
  readonly maxPurchaseAmount: Decimal;
  /** What the user has in it already. */
  readonly positionAmount: Decimal;
}

export type SubscriptionProblem =
  'lessThanMinPurchaseAmount' | 'exceedMaxPurchaseAmount' | 'exceedSpotAvailable';

/** What a product still takes of the user. */
export const quotaLeft = ({ maxPurchaseAmount, positionAmount }: SubscriptionLimits): Decimal =>
  maxDecimal(maxPurchaseAmount.minus(positionAmount), ZERO);

/** The first thing that stands in the way of an amount; null when nothing does. */
export function checkSubscription(
  amount: Decimal,
  limits: SubscriptionLimits,
  balance: Decimal,
): SubscriptionProblem | null {
  if (!amount.gt(0) || amount.lt(limits.minPurchaseAmount)) return 'lessThanMinPurchaseAmount';
  if (amount.gt(quotaLeft(limits))) return 'exceedMaxPurchaseAmount';
  return amount.gt(balance) ? 'exceedSpotAvailable' : null;
}

export const mostSubscribable = (limits: SubscriptionLimits, balance: Decimal): Decimal =>
  minDecimal(quotaLeft(limits), balance).toDecimalPlaces(EARN_DECIMALS, Decimal.ROUND_DOWN);

/** What automatic subscription takes of a balance: all that it can, or nothing. */
export function autoSubscribed(limits: SubscriptionLimits, balance: Decimal): Decimal {
  const most = mostSubscribable(limits, balance);
  return checkSubscription(most, limits, balance) ? ZERO : most;
}
