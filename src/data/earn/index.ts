export {
  AUTO_SUBSCRIPTION,
  EARN_CONSENT,
  earnConsent,
  REDEMPTION,
  type Redemption,
  type RedemptionResults,
  redemption,
  redemptions,
  type Subscription,
  subscription,
  subscriptionKey,
  switchAutoSubscription,
} from './changes';
export type { EarnPosition } from './EarnPosition';
export type {
  EarnProduct,
  EarnProductDetail,
  EarnProductStatus,
  EarnProductType,
} from './EarnProduct';
export type { SwitchChange } from './earn.lookUp';
export { type AutoSubscription, earnQueries, forgetEarn, isAllOn, reloadEarn } from './queries';
export {
  EARN_RECORD_KINDS,
  type EarnRecord,
  type EarnRecordFilter,
  type EarnRecordKind,
  earnInterestList,
  earnRecordLabel,
  earnRecordList,
  earnRecordTime,
} from './records';
export { useLiveEarn } from './useLiveEarn';
