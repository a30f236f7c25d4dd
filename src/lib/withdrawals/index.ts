export {
  allowanceInCoin,
  fitsQuickLimits,
  isWithdrawalLocked,
  type QuickLimits,
  sentWithinDay,
  WITHDRAWAL_LOCK_MS,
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
  isGivenBack,
  WITHDRAWAL_STATUS,
  type WithdrawalStatus,
} from './status';
