/*
 * Shows the earn account's records in one tab page per kind. TransactionTabs owns the filter and
 * calls the child function with the kind of each page, and TransactionList loads the records for
 * it. The coin is empty by default, which means all coins.
 */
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

export const EarnTransactions = ({ initialTabOrCoin = '' }: TransactionsProps) => (
  <TransactionTabs
    account="earn"
    kinds={EARN_RECORD_KINDS}
    labelOf={earnRecordLabel}
    coin={initialTabOrCoin}
  >
    {(filter) => <TransactionList filter={filter} />}
  </TransactionTabs>
);

/**
 * The hook needs a component around it, since the child function above runs as part of the tab
 * pages' rendering.
 */
const TransactionList = ({ filter }: { readonly filter: EarnRecordFilter }) => (
  <PagedRefreshList
    {...useLivePagedList(earnRecordsQuery(filter))}
    rowHeight={92}
    loading={<TransactionSkeleton />}
    renderItem={(record) => <EarnRecordRow record={record} />}
  />
);
