export {
  type FundRecord,
  type FundStatus,
  fundRecordId,
  isOnItsWay,
  WITHDRAWAL_STATUSES,
} from './FundRecord';
export {
  FUND_KIND_FILTERS,
  type FundKind,
  type FundKindFilter,
  fundKindLabel,
} from './fundKinds';
export {
  depositSizesQuery,
  type FundRecordFilter,
  fetchFundRecords,
  fundRecordList,
  fundRecordLists,
  isKnownSize,
  isOnlyOne,
  usualFundFilter,
} from './fundRecordList';
