export type { WithdrawnSum } from './cancelledWithdrawal.lookUp';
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
  formatWholeUsdt,
  quickWithdrawalSettingsQuery,
} from './quickWithdrawal';
export { type WithdrawalDetail, type WithdrawalId, withdrawalQuery } from './withdrawalDetail';
