export {
  allowanceInCoin,
  fitsQuickLimits,
  isPaused,
  type QuickLimits,
  type SentValue,
  sentWithinDay,
  WITHDRAWAL_DAY,
} from './allowance';
export {
  type AmountProblem,
  amountToArrive,
  arrivingAmount,
  findAmountProblem,
  mostToWithdraw,
  type WithdrawalTerms,
} from './amounts';
export {
  canBeCancelled,
  isGivenBack,
  WITHDRAWAL_STATUS,
  type WithdrawalStatus,
} from './status';
