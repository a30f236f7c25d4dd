export { type AssetCheck, askCanApply, assetCheck } from './application';
export {
  applyingToLead,
  changingLeadSettings,
  changingProfitShare,
  changingPublicProfile,
  givingUpApplication,
  givingUpLeading,
  leadingKey,
  leadSettingKey,
  removingFollower,
  removingKey,
} from './changeLeading';
export {
  type FollowerShare,
  pendingShares,
  pendingTotal,
  sharesOfDay,
  sharesOfMonth,
} from './earnings';
export { homeBrief } from './homeBrief';
export type { LeadSettings } from './leading.lookUp';
