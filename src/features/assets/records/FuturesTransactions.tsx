import {
  FUTURES_TRANSACTION_KINDS,
  type FuturesTransactionFilter,
  futuresTransactionLabel,
  futuresTransactionsQuery,
} from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionSkeleton } from '@/views/records';
import { FuturesFundRow } from './FuturesFundRow';
import { type TransactionsProps, TransactionTabs } from './TransactionTabs';

export const FuturesTransactions = ({ first }: TransactionsProps) => (
  <TransactionTabs
    account="futures"
    kinds={FUTURES_TRANSACTION_KINDS}
    labelOf={futuresTransactionLabel}
    coin={first || 'USDT'}
  >
    {(filter) => <FundList filter={filter} />}
  </TransactionTabs>
);

const FundList = ({ filter }: { readonly filter: FuturesTransactionFilter }) => (
  <PagedRefreshList
    {...useLivePagedList(futuresTransactionsQuery(filter))}
    rowHeight={50}
    loading={<TransactionSkeleton />}
    renderItem={(fund) => <FuturesFundRow fund={fund} filterCoin={filter.coin} />}
  />
);
