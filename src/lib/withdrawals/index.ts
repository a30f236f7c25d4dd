export {
  allowanceInCoin,
  fitsQuickLimits,
  isWithdrawalLocked,
  type QuickLimits,
  WITHDRAWAL_LOCK_MS,
  withdrawnWithinDay,
} from './allowance';
export {
  amountIncludingFee,
  arrivingAmount,
  findAmountProblem,
  maxWithdrawal,
  minWithdrawal,
  type WithdrawalTerms,
} from './amounts';
export {
  canBeCancelled,
  isRefunded,
  WITHDRAWAL_STATUS,
  type WithdrawalStatus,
} from './status';
