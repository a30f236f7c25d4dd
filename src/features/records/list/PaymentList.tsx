import { useQueryClient } from '@tanstack/react-query';
import { usePagedList } from '@/data/paging';
import {
  fetchPayments,
  isUnderWay,
  type PaymentRequest,
  paymentList,
} from '@/data/records/payments';
import { push } from '@/navigation';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TransactionRow, TransactionSkeleton } from '@/views/records';
import { transactionOf } from '../paymentTexts';

const SECONDS = 4;
/** Whoever has gone on to later pages isn't waiting for anything new. */
const FIRST_PAGE = 20;

export function PaymentList({ request }: { readonly request: PaymentRequest }) {
  const client = useQueryClient();
  const query = paymentList(request);
  const payments = usePagedList(query);

  // What comes in is seen to arrive. A failure stays on screen until there is an answer again.
  const reload = () => {
    if (payments.status === 'failed') void fetchPayments(request).then(payments.refresh, () => {});
    else void client.refetchQueries({ queryKey: query.queryKey }, { cancelRefetch: false });
  };
  useIntervalTask(SECONDS, reload, {
    paused: payments.items.length > FIRST_PAGE && !payments.items.some(isUnderWay),
  });

  const details =
    request.way === 'deposit' ? '/dwDepositRecordDetailScreen' : '/dwRecordDetailScreen';
  return (
    <PagedRefreshList
      {...payments}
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
