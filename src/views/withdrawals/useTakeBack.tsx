import { useQueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { useReloadBalances } from '@/data/assets/accounts';
import { shownSum } from '@/data/assets/display';
import { fundRecordLists } from '@/data/records/funds';
import { paymentLists } from '@/data/records/payments';
import {
  cancelWithdrawal,
  type WithdrawalName,
  type WithdrawnSum,
  withdrawalLimits,
} from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { sendAndTell } from '../sending';

/** For after something has left, or has come back: balances, records and the allowance follow. */
export function useReloadWithdrawals() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return () => {
    for (const lists of [fundRecordLists, paymentLists, ...withdrawalLimits]) {
      void client.invalidateQueries(lists);
    }
    void reloadBalances('spot', 'total', 'overview');
  };
}

/** In a list another one may have moved under the finger. */
function nameOf(kind: WithdrawalName['kind'], { amount, coin }: WithdrawnSum): string | undefined {
  if (amount === null) return undefined;
  const title = kind === 'chain' ? 'sending_withdrawal' : 'sending_payment';
  return l10nTranslate(title, shownSum({ amount: toDecimalOrZero(amount).abs(), coin }));
}

const askFirst = (title: string | undefined) =>
  confirm({
    title,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('assets_dwConfirmCancelWithdraw'),
    confirmText: l10nTranslate('assets_confirmToCancelRecharge'),
    cancelText: l10nTranslate('assets_keepWithdrawal'),
    buttonLayout: 'horizontal',
  });

/** Takes back what still waits, if the user says so twice. True as soon as it is certain. */
export function useTakeBack() {
  const reload = useReloadWithdrawals();
  const { run } = useBusy();
  return async (name: WithdrawalName, sum: WithdrawnSum): Promise<boolean> => {
    // Quick taps ask once.
    if (!(await run(() => askFirst(nameOf(name.kind, sum))))) return false;
    const outcome = await sendAndTell(
      cancelWithdrawal(name, { amount: sum.amount, coin: sum.coin }),
      {
        placed: l10nTranslate('assets_transactionWithdrawCanceled'),
      },
    );
    if (outcome) reload();
    return outcome?.kind === 'placed';
  };
}
