export { chooseRecordFilter } from './chooseRecordFilter';
export { RecordFrame, RecordHostContext } from './RecordFrame';
export { RecordList } from './RecordList';
export {
  RECORD_GROUPS,
  RECORD_KINDS,
  type RecordGroup,
  type RecordKind,
} from './recordKinds';
export {
  forgetRecordPage,
  hasRecordPage,
  loadRecordPage,
  provideRecordPages,
  type RecordPageProps,
  type RecordPages,
} from './recordPages';
export type { DetailRow, TransactionDetails } from './TransactionDetails';
export { TransactionPage } from './TransactionPage';
export {
  type RowAction,
  type Transaction,
  TransactionRow,
  TransactionSkeleton,
} from './TransactionRow';
