/*
 * Shows the futures account's records, with FundPages providing the filter and FundList the list
 * for it. The first coin is USDT if the caller gives none or an empty one, so an empty coin never
 * reaches FundPages from here.
 */
import {
  FUTURES_FUND_KINDS,
  type FuturesFundFilter,
  futuresFundLabel,
  futuresFundList,
} from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionSkeleton } from '@/views/records';
import { FundPages, type FundsProps } from './FundPages';
import { FuturesFundRow } from './FuturesFundRow';

export const FuturesFunds = ({ first }: FundsProps) => (
  <FundPages
    account="futures"
    kinds={FUTURES_FUND_KINDS}
    labelOf={futuresFundLabel}
    coin={first || 'USDT'}
  >
    {(filter) => <FundList filter={filter} />}
  </FundPages>
);

/**
 * Separate from the callback above because it calls a hook.
 */
const FundList = ({ filter }: { readonly filter: FuturesFundFilter }) => (
  <PagedRefreshList
    {...useLivePagedList(futuresFundList(filter))}
    rowHeight={50}
    loading={<TransactionSkeleton />}
    renderItem={(fund) => <FuturesFundRow fund={fund} filterCoin={filter.coin} />}
  />
);
