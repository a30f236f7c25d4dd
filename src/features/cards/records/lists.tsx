import { useLivePagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionSkeleton } from '@/views/records';
import type { CardRecordFilter } from './filter';
import { PaymentRow } from './PaymentRow';
import { cardPaymentsQuery } from './payments';
import { TopUpRow } from './TopUpRow';
import { cardTopUpsQuery, topUpsAndOpeningFeeQuery } from './topUps';

interface ListProps<Filter> {
  readonly cardNo: string;
  readonly filter: Filter;
}

export const PaymentList = ({ cardNo, filter }: ListProps<CardRecordFilter>) => (
  <PagedRefreshList
    {...useLivePagedList(cardPaymentsQuery(cardNo, filter))}
    rowHeight={70}
    loading={<TransactionSkeleton />}
    renderItem={(payment) => <PaymentRow payment={payment} />}
  />
);

export const TopUpsAndOpeningFeeList = ({ cardNo, filter }: ListProps<CardRecordFilter | null>) => (
  <PagedRefreshList
    {...useLivePagedList(topUpsAndOpeningFeeQuery(cardNo, filter))}
    rowHeight={70}
    ignoresTapsOnMovedRows
    loading={<TransactionSkeleton />}
    renderItem={(topUp) => <TopUpRow cardNo={cardNo} topUp={topUp} detail="type" />}
  />
);

export const TopUpList = ({ cardNo, filter }: ListProps<CardRecordFilter | null>) => (
  <PagedRefreshList
    {...useLivePagedList(cardTopUpsQuery(cardNo, filter))}
    rowHeight={92}
    ignoresTapsOnMovedRows
    loading={<TransactionSkeleton />}
    renderItem={(topUp) => <TopUpRow cardNo={cardNo} topUp={topUp} detail="fee" />}
  />
);
