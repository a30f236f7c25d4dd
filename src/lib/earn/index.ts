export { calculateEarnings } from './calculator';
export { dayInterest, EARN_DECIMALS, termInterest } from './interest';
export { isFullRedemption, redeemedAmount, roundRedemption } from './redemption';
export {
  autoSubscriptionAmount,
  checkSubscription,
  maxSubscription,
  remainingQuota,
  type SubscriptionLimits,
  type SubscriptionProblem,
} from './subscription';
export { type Term, termOf } from './terms';
