import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  fetchPayments,
  isUnderWay,
  type Payment,
  type PaymentWay,
  paymentId,
  readPayment,
} from '@/data/records/payments';
import { canBeCancelled, WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { PageArguments } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { TransactionPage } from '@/views/records';
import { useTakeBack } from '@/views/withdrawals';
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
  const [first] = useState(() => readPayment(handedOver));
  const { createdAtTime, symbol, type } = first;
  const time = (createdAtTime ?? 0) * 1000;
  const { data = first, refetch } = useQuery({
    // A list may know more of it than when it was looked at last.
    queryKey: ['payment', way, first],
    enabled: false,
    queryFn: async ({ signal }) => {
      const channel = type === '2' ? 'internal' : 'chain';
      const range = { start: new Date(time - AROUND), end: new Date(time + AROUND) };
      const request = { way, channel, coin: symbol, ...range } as const;
      const items = await fetchPayments(request, signal);
      return items.find((one) => paymentId(one) === paymentId(first)) ?? first;
    },
  });
  useIntervalTask(SECONDS, () => void refetch(), {
    paused: !createdAtTime || !isUnderWay(data),
  });
  return data;
}

export function DepositDetailScreen({ record }: PageArguments<'/dwDepositRecordDetailScreen'>) {
  return <TransactionPage details={detailsOf(useLatestPayment(record, 'deposit'), 'deposit')} />;
}

/** One that still waits can be taken back. */
export function WithdrawalDetailScreen({ record }: PageArguments<'/dwRecordDetailScreen'>) {
  const payment = useLatestPayment(record, 'withdraw');
  const takeBack = useTakeBack();
  const { id, type, status, amount, symbol: coin } = payment;
  const cancel = async () => {
    const kind = type === '2' ? 'internal' : 'chain';
    if (!(await takeBack({ kind, id }, { amount, coin }))) return null;
    const status_text = l10nTranslate('assets_transactionWithdrawCanceled');
    const cancelled = { ...payment, status: WITHDRAWAL_STATUS.cancelled, status_text };
    return detailsOf(cancelled, 'withdraw');
  };
  const details = detailsOf(payment, 'withdraw');
  const canCancel = id !== '' && canBeCancelled(status);
  return <TransactionPage details={canCancel ? { ...details, cancel } : details} />;
}
