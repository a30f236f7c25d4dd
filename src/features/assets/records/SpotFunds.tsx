/*
 * Shows the spot account's records for the filter that FundPages provides, starting with USDT if
 * no coin or an empty one is given. Each row combines three sources: the texts from transactionOf,
 * and the action and the tap handler from useFundActions.
 */
import { useLivePagedList } from '@/data/paging';
import {
  FUND_KIND_FILTERS,
  type FundRecordFilter,
  fundKindLabel,
  fundRecordList,
} from '@/data/records/funds';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionRow, TransactionSkeleton } from '@/views/records';
import { FundPages, type FundsProps } from './FundPages';
import { transactionOf } from './fundDetails';
import { useFundActions } from './useFundActions';

export const SpotFunds = ({ first }: FundsProps) => (
  <FundPages
    account="spot"
    kinds={FUND_KIND_FILTERS}
    labelOf={fundKindLabel}
    coin={first || 'USDT'}
  >
    {(filter) => <FundList filter={filter} />}
  </FundPages>
);

function FundList({ filter }: { readonly filter: FundRecordFilter }) {
  const records = useLivePagedList(fundRecordList(filter));
  // Called once with all loaded items, not once in each row, and must follow the paged list that
  // supplies them.
  const { openerOf, actionOf } = useFundActions(records.items);
  return (
    <PagedRefreshList
      {...records}
      rowHeight={92}
      isSteady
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
