export {
  allowanceInCoin,
  fitsQuickLimits,
  isPaused,
  type QuickLimits,
  sentWithinDay,
  WITHDRAWAL_DAY,
} from './allowance';
export {
  amountToArrive,
  arrivingAmount,
  findAmountProblem,
  leastToWithdraw,
  mostToWithdraw,
  type WithdrawalTerms,
} from './amounts';
export {
  canBeCancelled,
  isGivenBack,
  WITHDRAWAL_STATUS,
  type WithdrawalStatus,
} from './status';
