export {
  FUTURES_FUND_KINDS,
  type FuturesFund,
  type FuturesFundFilter,
  type FuturesFundKind,
  fetchFuturesFunds,
  futuresFundLabel,
  futuresFundList,
  usualFuturesFundFilter,
} from './futuresFunds';
export { type TrialFundUse, trialFundUseLabel, trialFundUses } from './trialFunds';
