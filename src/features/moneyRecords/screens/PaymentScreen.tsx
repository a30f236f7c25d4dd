/*
 * Shows the details of a deposit or withdrawal, starting with the record passed to the page. While
 * the payment is under way, `useLatestPayment` keeps looking it up in the exchange's records, and
 * both screens render whatever it returns last.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  fetchPayments,
  isUnderWay,
  type Payment,
  type PaymentWay,
  paymentId,
  readPayment,
} from '@/data/payments';
import type { PageArguments } from '@/navigation';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { TransactionPage } from '@/views/transactions';
import { detailsOf } from '../paymentTexts';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    /** As the exchange sends it: a notification brings one too. */
    depositRecord: object;
    transferRecord: object;
  }
}

const SECONDS = 3;
const AROUND = 1000;

/** As it was handed over, then as it is now while it is on its way. */
function useLatestPayment(handedOver: object, way: PaymentWay): Payment {
  // Kept from the first render, so that the query key and the time range stay the same if the page
  // passes a new object.
  const [first] = useState(() => readPayment(handedOver));
  const { createdAtTime, symbol, type } = first;
  const time = (createdAtTime ?? 0) * 1000;
  // Doesn't fetch by itself; the interval task below calls `refetch`. Until the first answer,
  // `data` is the record that was handed over.
  const { data = first, refetch } = useQuery({
    queryKey: ['payment', way, paymentId(first)],
    enabled: false,
    queryFn: async ({ signal }) => {
      const channel = type === '2' ? 'internal' : 'chain';
      // Searches one second to either side of the creation time: 1700000000 gives 1699999999000 to
      // 1700000001000 in milliseconds.
      const range = { start: new Date(time - AROUND), end: new Date(time + AROUND) };
      const request = { way, channel, coin: symbol, ...range } as const;
      const { items } = await fetchPayments(request, 1, signal);
      // Other payments may fall into the same range, so the ID decides. If it isn't on the first
      // page, the original record is shown.
      return items.find((one) => paymentId(one) === paymentId(first)) ?? first;
    },
  });
  // Pauses once the payment is no longer under way, or if there is no creation time to search
  // around.
  useIntervalTask(SECONDS, () => void refetch(), {
    paused: createdAtTime === null || !isUnderWay(data),
  });
  return data;
}

export function DepositDetailScreen({ record }: PageArguments<'/dwDepositRecordDetailScreen'>) {
  return <TransactionPage details={detailsOf(useLatestPayment(record, 'deposit'), 'deposit')} />;
}

export function WithdrawalDetailScreen({ record }: PageArguments<'/dwRecordDetailScreen'>) {
  const payment = useLatestPayment(record, 'withdraw');
  return <TransactionPage details={detailsOf(payment, 'withdraw')} />;
}
