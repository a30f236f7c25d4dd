export { copyingUpdateTimeQuery } from './copyingUpdateTimeQuery';
export { type AssetCheck, assetCheckQuery, fetchCanApply } from './leadApplicationChecks';
export type { LeadSettings } from './leading.lookUp';
export {
  applyToLeadAction,
  cancelApplicationAction,
  changeLeadSettingsAction,
  changeProfitShareAction,
  changePublicProfileAction,
  leadingActionKey,
  leadSettingKey,
  removeFollowerAction,
  removeFollowerKey,
  stopLeadingAction,
} from './leadingActions';
export {
  type FollowerShare,
  pendingSharesQuery,
  pendingTotalQuery,
  sharesOfDayQuery,
  sharesOfMonthQuery,
} from './profitShares';
