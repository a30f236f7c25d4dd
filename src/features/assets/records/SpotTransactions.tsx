/*
 * Shows the spot account's balance changes in one tab page per kind. TransactionTabs holds the
 * shared filter, which starts with USDT if the caller gives no coin or an empty one.
 * TransactionList then loads the records of its page and gives each row its action and tap
 * handler.
 */
import { useLivePagedList } from '@/data/paging';
import {
  FUND_KIND_FILTERS,
  type FundRecordFilter,
  fundKindLabel,
  fundRecordsQuery,
} from '@/data/records/funds';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionRow, TransactionSkeleton } from '@/views/records';
import { transactionOf } from './fundDetails';
import { type TransactionsProps, TransactionTabs } from './TransactionTabs';
import { useFundActions } from './useFundActions';

export const SpotTransactions = ({ initialTabOrCoin }: TransactionsProps) => (
  <TransactionTabs
    account="spot"
    kinds={FUND_KIND_FILTERS}
    labelOf={fundKindLabel}
    coin={initialTabOrCoin || 'USDT'}
  >
    {(filter) => <TransactionList filter={filter} />}
  </TransactionTabs>
);

function TransactionList({ filter }: { readonly filter: FundRecordFilter }) {
  const records = useLivePagedList(fundRecordsQuery(filter));
  // The hook sees the whole loaded list, so what it returns for one record can depend on the
  // others.
  const { openerOf, actionOf } = useFundActions(records.items);
  return (
    <PagedRefreshList
      {...records}
      rowHeight={92}
      ignoresTapsOnMovedRows
      loading={<TransactionSkeleton />}
      renderItem={(record) => (
        <TransactionRow
          {...transactionOf(record)}
          action={actionOf(record)}
          onClick={openerOf(record)}
        />
      )}
    />
  );
}
