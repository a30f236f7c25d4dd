import {
  EARN_RECORD_KINDS,
  type EarnRecordFilter,
  earnRecordLabel,
  earnRecordList,
} from '@/data/earn';
import { usePagedList } from '@/data/paging';
import { push } from '@/navigation';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { earnDetails, earnTransaction } from '@/views/earn';
import { TransactionRow, TransactionSkeleton } from '@/views/records';
import { FundPages } from './FundPages';

export const EarnFunds = () => (
  <FundPages account="earn" kinds={EARN_RECORD_KINDS} labelOf={earnRecordLabel} coin="">
    {(filter) => <FundList filter={filter} />}
  </FundPages>
);

const FundList = ({ filter }: { readonly filter: EarnRecordFilter }) => (
  <PagedRefreshList
    {...usePagedList(earnRecordList(filter))}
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
