export { cancelWithdrawal } from './cancelWithdrawal';
export {
  type Allowance,
  allowanceQuery,
  type WithdrawalCosts,
  withdrawalCostsQuery,
  withdrawalLimits,
} from './limits';
export { isLockedCode, type WithdrawalLock, withdrawalLockQuery } from './lock';
export { fetchQuickWithdrawal, quickWithdrawalQuery, wholeUsdt } from './quickWithdrawal';
export type { WithdrawnSum } from './takingBack.lookUp';
export { type WithdrawalDetail, type WithdrawalName, withdrawalQuery } from './withdrawalDetail';
