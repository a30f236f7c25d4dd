import { useQueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { useReloadBalances } from '@/data/assets/accounts';
import { formatAmountAndCoin } from '@/data/assets/display';
import { fundRecordQueryFilters } from '@/data/records/funds';
import { paymentQueryFilters } from '@/data/records/payments';
import {
  cancelWithdrawalAction,
  type WithdrawalId,
  type WithdrawnSum,
  withdrawalLimitQueryFilters,
} from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { sendAndShowOutcome } from '../sending';

/**
 * Returns a function that reloads balances, records and limits after a withdrawal was sent or
 * cancelled.
 */
export function useReloadWithdrawals() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return () => {
    for (const filters of [
      fundRecordQueryFilters,
      paymentQueryFilters,
      ...withdrawalLimitQueryFilters,
    ]) {
      void client.invalidateQueries(filters);
    }
    void reloadBalances('spot', 'total', 'allAccounts');
  };
}

/**
 * Returns the title of the dialog, with the amount of the withdrawal: in a list, another one may
 * have moved under the user's finger.
 */
function titleOf(kind: WithdrawalId['kind'], { amount, coin }: WithdrawnSum): string | undefined {
  if (amount === null) return undefined;
  const title = kind === 'chain' ? 'sending_withdrawal' : 'sending_payment';
  return l10nTranslate(title, formatAmountAndCoin({ amount: toDecimalOrZero(amount).abs(), coin }));
}

const confirmCancellation = (title: string | undefined) =>
  confirm({
    title,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_dwConfirmCancelWithdraw'),
    confirmText: l10nTranslate('assets_confirmToCancelRecharge'),
    cancelText: l10nTranslate('assets_keepWithdrawal'),
    buttonLayout: 'horizontal',
  });

/**
 * Returns a function that asks for confirmation and then cancels a pending withdrawal. It resolves
 * to true only if the withdrawal is certainly cancelled.
 */
export function useCancelWithdrawal() {
  const reload = useReloadWithdrawals();
  const { run } = useBusy();
  return async (withdrawal: WithdrawalId, sum: WithdrawnSum): Promise<boolean> => {
    // Prevents a double tap from asking twice.
    if (!(await run(() => confirmCancellation(titleOf(withdrawal.kind, sum))))) return false;
    const outcome = await sendAndShowOutcome(
      cancelWithdrawalAction(withdrawal, { amount: sum.amount, coin: sum.coin }),
      {
        placed: l10nTranslate('assets_transactionWithdrawCanceled'),
      },
    );
    if (outcome) reload();
    return outcome?.kind === 'placed';
  };
}
