export { type FuturesFill, futuresFillsQuery } from './fills';
export { type ClosedPosition, positionHistoryQuery } from './positionHistoryQuery';
export { fetchFuturesRecords, findFuturesRecords, futuresRecordsQuery } from './recordPages';
export {
  defaultTransactionFilter,
  FUTURES_TRANSACTION_KINDS,
  type FuturesTransaction,
  type FuturesTransactionFilter,
  type FuturesTransactionKind,
  type FuturesTransactionRequest,
  fetchFuturesTransactions,
  futuresTransactionsQuery,
  futuresTransactionTextKey,
  transactionsByCodeQuery,
} from './transactionRecords';
export { transactionTypeName, transactionTypesQuery } from './transactionTypesQuery';
export {
  bonusUsesQuery,
  contractOfUse,
  couponUsesQuery,
  type TrialFundUse,
  trialFundUseTextKey,
} from './trialFunds';
