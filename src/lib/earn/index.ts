export { calculateEarnings } from './calculator';
export { dayInterest, EARN_DECIMALS, termInterest } from './interest';
export { isWhole, redeemedOf, redemptionSent } from './redemption';
export {
  autoSubscribed,
  checkSubscription,
  mostSubscribable,
  quotaLeft,
  type SubscriptionLimits,
  type SubscriptionProblem,
} from './subscription';
export { type Term, termOf } from './terms';
