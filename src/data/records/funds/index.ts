export {
  type FundRecord,
  type FundStatus,
  fundRecordId,
  isUnfinishedFundStatus,
  WITHDRAWAL_STATUSES,
} from './FundRecord';
export {
  FUND_KIND_FILTERS,
  type FundKind,
  type FundKindFilter,
  fundKindLabel,
} from './fundKinds';
export {
  defaultFundFilter,
  depositCountsQuery,
  type FundRecordFilter,
  fetchFundRecords,
  fundRecordQueryFilters,
  fundRecordsQuery,
  isDepositCounted,
  isUniqueDeposit,
} from './fundRecordsQuery';
