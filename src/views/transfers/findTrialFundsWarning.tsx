import type { QueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { futuresAccountOf } from '@/data/assets/accounts';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { isTradingBonus, remainingBonus } from '@/lib/transfers';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { loadFuturesFunds } from './loadFuturesFunds';

/**
 * Asks the user to confirm the transfer. Resolves to the amount of trial funds that they lose with
 * it, or to null if it must not be sent.
 */
export type TrialFundsWarning = () => Promise<Decimal | null>;

const image = <Icon icon={TriangleAlert} size={56} className="text-warning" />;

const confirmLoss = (message: string, title = '') =>
  confirm({
    image,
    title,
    message,
    confirmText: l10nTranslate('assets_transferContinue'),
    cancelText: l10nTranslate('common_cancel'),
  });

/**
 * Returns the warning to show before a transfer out of the futures account: the user loses their
 * trial funds with it, and can't transfer anything while trial funds are in use. Returns null if no
 * warning is necessary.
 */
export async function findTrialFundsWarning(
  client: QueryClient,
  coin: string,
): Promise<TrialFundsWarning | null> {
  const { bonus, futures } = await loadFuturesFunds(client);
  if (bonus === undefined) {
    return async () =>
      (await confirmLoss(l10nTranslate('assets_transferTips2'))) ? new Decimal(0) : null;
  }
  if (isTradingBonus(bonus)) return null;
  if (toDecimalOrZero(bonus?.frozenAmount).gt(0)) {
    return async () => {
      await confirm({
        image,
        title: l10nTranslate('growth_trialInUseTitle'),
        message: l10nTranslate('growth_trialFrozenTransfer'),
        confirmText: l10nTranslate('common_iKnow'),
      });
      return null;
    };
  }
  const remaining = remainingBonus(bonus, futuresAccountOf(futures?.accountList, coin));
  if (remaining.isZero()) return null;
  return async () => {
    const agreed = await confirmLoss(
      l10nTranslate('assets_transferTrialExpireContent', { remain: formatDecimal(remaining, 2) }),
      l10nTranslate('assets_transferTrialExpireTitle'),
    );
    return agreed ? remaining : null;
  };
}
