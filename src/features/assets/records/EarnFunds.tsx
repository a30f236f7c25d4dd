import { usePagedList } from '@/data/paging';
import { push } from '@/navigation';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionRow, TransactionSkeleton } from '@/views/records';
import {
  EARN_KINDS,
  type EarnFilter,
  earnDetails,
  earnKindLabel,
  earnTransaction,
  earnTransactionList,
} from './earnTransactions';
import { FundPages } from './FundPages';

export const EarnFunds = () => (
  <FundPages account="earn" kinds={EARN_KINDS} labelOf={earnKindLabel} coin="">
    {(filter) => <FundList filter={filter} />}
  </FundPages>
);

const FundList = ({ filter }: { readonly filter: EarnFilter }) => (
  <PagedRefreshList
    {...usePagedList(earnTransactionList(filter))}
    idOf={({ id }) => id}
    rowHeight={92}
    loading={<TransactionSkeleton />}
    renderItem={(sent) => (
      <TransactionRow
        {...earnTransaction(sent)}
        onClick={() => push('/assetsTransactionDetail', { details: earnDetails(sent) })}
      />
    )}
  />
);
