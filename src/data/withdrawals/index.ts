export { cancelWithdrawalAction } from './cancelWithdrawal';
export {
  type Allowance,
  allowanceQuery,
  type WithdrawalCosts,
  withdrawalCostsQuery,
  withdrawalLimitQueryFilters,
} from './limits';
export { isLockedCode, type WithdrawalLock, withdrawalLockQuery } from './lock';
export {
  fetchQuickWithdrawalSettings,
  quickWithdrawalSettingsQuery,
  wholeUsdt,
} from './quickWithdrawal';
export type { WithdrawnSum } from './takingBack.lookUp';
export { type WithdrawalDetail, type WithdrawalId, withdrawalQuery } from './withdrawalDetail';
