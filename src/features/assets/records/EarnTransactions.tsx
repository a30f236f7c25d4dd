import {
  EARN_RECORD_KINDS,
  type EarnRecordFilter,
  earnRecordLabel,
  earnRecordsQuery,
} from '@/data/earn';
import { useLivePagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { EarnRecordRow } from '@/views/earn';
import { TransactionSkeleton } from '@/views/records';
import { type TransactionsProps, TransactionTabs } from './TransactionTabs';

export const EarnTransactions = ({ first = '' }: TransactionsProps) => (
  <TransactionTabs account="earn" kinds={EARN_RECORD_KINDS} labelOf={earnRecordLabel} coin={first}>
    {(filter) => <FundList filter={filter} />}
  </TransactionTabs>
);

const FundList = ({ filter }: { readonly filter: EarnRecordFilter }) => (
  <PagedRefreshList
    {...useLivePagedList(earnRecordsQuery(filter))}
    rowHeight={92}
    loading={<TransactionSkeleton />}
    renderItem={(record) => <EarnRecordRow record={record} />}
  />
);
