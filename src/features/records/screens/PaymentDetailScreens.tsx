import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { PaymentDirection } from '@/data/networks';
import {
  fetchPayments,
  isUnfinishedPayment,
  type Payment,
  paymentId,
  readPayment,
} from '@/data/records/payments';
import { canBeCancelled, WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { ScreenProps } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { TransactionPage } from '@/views/records';
import { useCancelWithdrawal } from '@/views/withdrawals';
import { BETWEEN_USERS, detailsOf } from '../paymentTexts';

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    /**
     * Payment from a list, or the data of a notification about a deposit. The pages read either
     * with `readPayment`.
     */
    depositRecord: object;
    transferRecord: object;
  }
}

const RELOAD_SECONDS = 3;
const SEARCH_MARGIN_MS = 1000;

const channelOf = ({ type }: Payment) => (type === BETWEEN_USERS ? 'internal' : 'chain');

/**
 * Returns the payment with which the page was opened, and reloads it regularly while it is pending.
 */
function useLatestPayment(record: object, direction: PaymentDirection): Payment {
  const [initialPayment] = useState(() => readPayment(record));
  const { createdAtTime, symbol } = initialPayment;
  const time = (createdAtTime ?? 0) * 1000;
  const { data = initialPayment, refetch } = useQuery({
    // Includes `initialPayment`, because the list may have newer data than the result cached when
    // the page was last open.
    queryKey: ['payment', direction, initialPayment],
    enabled: false,
    queryFn: async ({ signal }) => {
      const channel = channelOf(initialPayment);
      const range = {
        start: new Date(time - SEARCH_MARGIN_MS),
        end: new Date(time + SEARCH_MARGIN_MS),
      };
      const request = { direction, channel, coin: symbol, ...range } as const;
      const items = await fetchPayments(request, signal);
      return (
        items.find((payment) => paymentId(payment) === paymentId(initialPayment)) ?? initialPayment
      );
    },
  });
  useIntervalTask(RELOAD_SECONDS, () => void refetch(), {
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
  const cancelWithdrawal = useCancelWithdrawal();
  const { id, status, amount, symbol: coin } = payment;
  const cancel = async () => {
    if (!(await cancelWithdrawal({ kind: channelOf(payment), id }, { amount, coin }))) return null;
    const status_text = l10nTranslate('assets_transactionWithdrawCanceled');
    const cancelled = { ...payment, status: WITHDRAWAL_STATUS.cancelled, status_text };
    return detailsOf(cancelled, 'withdraw');
  };
  const details = detailsOf(payment, 'withdraw');
  const canCancel = id !== '' && canBeCancelled(status);
  return <TransactionPage details={canCancel ? { ...details, cancel } : details} />;
}
