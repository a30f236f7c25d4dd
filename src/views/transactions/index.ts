export { chooseRecordFilter } from './chooseRecordFilter';
export type { DetailRow, TransactionDetails } from './TransactionDetails';
export { TransactionPage } from './TransactionPage';
export {
  type RowAction,
  type Transaction,
  TransactionRow,
  TransactionSkeleton,
} from './TransactionRow';
