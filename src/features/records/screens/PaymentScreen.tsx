import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  fetchPayments,
  isUnfinishedPayment,
  type Payment,
  type PaymentDirection,
  paymentId,
  readPayment,
} from '@/data/records/payments';
import { canBeCancelled, WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { ScreenProps } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { TransactionPage } from '@/views/records';
import { useCancelWithdrawal } from '@/views/withdrawals';
import { detailsOf } from '../paymentTexts';

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    /**
     * Raw record from the exchange, because notifications open these pages, too. The pages read it
     * with `readPayment`.
     */
    depositRecord: object;
    transferRecord: object;
  }
}

const SECONDS = 3;
const AROUND = 1000;

/**
 * Returns the payment with which the page was opened, and reloads it regularly while it is pending.
 */
function useLatestPayment(handedOver: object, way: PaymentDirection): Payment {
  const [first] = useState(() => readPayment(handedOver));
  const { createdAtTime, symbol, type } = first;
  const time = (createdAtTime ?? 0) * 1000;
  const { data = first, refetch } = useQuery({
    // Includes `first`, because the list may have newer data than the result cached when the page
    // was last open.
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
    paused: !createdAtTime || !isUnfinishedPayment(data),
  });
  return data;
}

export function DepositDetailScreen({ record }: ScreenProps<'/dwDepositRecordDetailScreen'>) {
  return <TransactionPage details={detailsOf(useLatestPayment(record, 'deposit'), 'deposit')} />;
}

/** Details of a withdrawal. The user can cancel it as long as it is waiting to be processed. */
export function WithdrawalDetailScreen({ record }: ScreenProps<'/dwRecordDetailScreen'>) {
  const payment = useLatestPayment(record, 'withdraw');
  const takeBack = useCancelWithdrawal();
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
