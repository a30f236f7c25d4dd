/*
 * Shows the futures account's balance changes in one tab page per kind, all sharing the filter of
 * TransactionTabs. The filter starts with USDT if the caller gives no coin or an empty one, so
 * this page never starts with all coins.
 */
import {
  FUTURES_TRANSACTION_KINDS,
  type FuturesTransactionFilter,
  futuresTransactionsQuery,
  futuresTransactionTextKey,
} from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionSkeleton } from '@/views/records';
import { FuturesFundRow } from './FuturesFundRow';
import { type TransactionsProps, TransactionTabs } from './TransactionTabs';

export const FuturesTransactions = ({ initialTabOrCoin }: TransactionsProps) => (
  <TransactionTabs
    account="futures"
    kinds={FUTURES_TRANSACTION_KINDS}
    labelOf={futuresTransactionTextKey}
    coin={initialTabOrCoin || 'USDT'}
  >
    {(filter) => <TransactionList filter={filter} />}
  </TransactionTabs>
);

/**
 * The filter's coin is also handed to each row, which displays it if a record has no symbol of its
 * own.
 */
const TransactionList = ({ filter }: { readonly filter: FuturesTransactionFilter }) => (
  <PagedRefreshList
    {...useLivePagedList(futuresTransactionsQuery(filter))}
    rowHeight={50}
    loading={<TransactionSkeleton />}
    renderItem={(transaction) => (
      <FuturesFundRow transaction={transaction} filterCoin={filter.coin} />
    )}
  />
);
