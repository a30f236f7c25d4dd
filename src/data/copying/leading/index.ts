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
} from './changeLeading';
export { copyingUpdateTimeQuery } from './copyingUpdateTimeQuery';
export {
  type FollowerShare,
  pendingSharesQuery,
  pendingTotalQuery,
  sharesOfDayQuery,
  sharesOfMonthQuery,
} from './earnings';
export { type AssetCheck, assetCheckQuery, fetchCanApply } from './leadApplicationChecks';
export type { LeadSettings } from './leading.lookUp';
