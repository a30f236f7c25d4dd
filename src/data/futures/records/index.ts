export { type FuturesFill, futuresFills } from './fills';
export { fundSceneName, fundScenes } from './fundScenes';
export {
  FUTURES_FUND_KINDS,
  type FuturesFund,
  type FuturesFundFilter,
  type FuturesFundKind,
  type FuturesFundRequest,
  fetchFuturesFunds,
  futuresFundFlow,
  futuresFundLabel,
  futuresFundList,
  usualFuturesFundFilter,
} from './futuresFunds';
export { type ClosedPosition, positionHistory } from './positionHistory';
export { fetchFuturesRecords, findFuturesRecords, futuresRecordList } from './recordPages';
export {
  bonusUses,
  contractOfUse,
  type TrialFundUse,
  trialFundUseLabel,
  trialFundUses,
} from './trialFunds';
