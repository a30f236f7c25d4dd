import { useLivePagedList } from '@/data/paging';
import { isUnderWay, type PaymentRequest, paymentList } from '@/data/records/payments';
import { push } from '@/navigation';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionRow, TransactionSkeleton } from '@/views/records';
import { transactionOf } from '../paymentTexts';

export function PaymentList({ request }: { readonly request: PaymentRequest }) {
  const details =
    request.way === 'deposit' ? '/dwDepositRecordDetailScreen' : '/dwRecordDetailScreen';
  return (
    <PagedRefreshList
      {...useLivePagedList(paymentList(request), isUnderWay)}
      rowHeight={92}
      loading={<TransactionSkeleton />}
      renderItem={(payment) => (
        <TransactionRow
          {...transactionOf(payment, request.way)}
          onClick={() => push(details, { record: payment })}
        />
      )}
    />
  );
}
