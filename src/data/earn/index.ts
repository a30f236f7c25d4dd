export type { EarnPosition } from './EarnPosition';
export type {
  EarnProduct,
  EarnProductDetail,
  EarnProductStatus,
  EarnProductType,
} from './EarnProduct';
export type { AutoSubscriptionChange } from './earn.lookUp';
export {
  AUTO_SUBSCRIPTION_KEY,
  type BatchRedemptionResponse,
  batchRedeemAction,
  EARN_CONSENT_KEY,
  type EarnSubscription,
  giveEarnConsentAction,
  REDEMPTION_KEY,
  type Redemption,
  redeemPositionAction,
  setAutoSubscriptionAction,
  subscribeToProductAction,
  subscriptionKey,
} from './earnActions';
export {
  type AutoSubscription,
  earnQueries,
  isOnForAllCoins,
  markEarnUnknown,
  reloadEarn,
} from './queries';
export {
  EARN_RECORD_KINDS,
  type EarnRecord,
  type EarnRecordFilter,
  type EarnRecordKind,
  earnInterestQuery,
  earnRecordLabel,
  earnRecordsQuery,
  earnRecordTime,
} from './records';
export { useLiveEarn } from './useLiveEarn';
