export {
  FUTURES_FUND_KINDS,
  type FuturesFund,
  type FuturesFundFilter,
  type FuturesFundKind,
  futuresFundLabel,
  futuresFundList,
  usualFuturesFundFilter,
} from './futuresFunds';
