import { useLivePagedList } from '@/data/paging';
import {
  isUnfinishedPayment,
  type PaymentListRequest,
  paymentsQuery,
} from '@/data/records/payments';
import { push } from '@/navigation';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionRow, TransactionSkeleton } from '@/views/records';
import { transactionOf } from '../paymentTexts';

export function PaymentList({ request }: { readonly request: PaymentListRequest }) {
  const detailsPage =
    request.direction === 'deposit' ? '/dwDepositRecordDetailScreen' : '/dwRecordDetailScreen';
  return (
    <PagedRefreshList
      {...useLivePagedList(paymentsQuery(request), isUnfinishedPayment)}
      rowHeight={92}
      loading={<TransactionSkeleton />}
      renderItem={(payment) => (
        <TransactionRow
          {...transactionOf(payment, request.direction)}
          onClick={() => push(detailsPage, { record: payment })}
        />
      )}
    />
  );
}
