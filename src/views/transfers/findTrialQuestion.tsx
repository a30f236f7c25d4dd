import type { QueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { futuresAccountOf } from '@/data/assets/accounts';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { isTradingBonus, trialFundsLeft } from '@/lib/transfers';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { futuresNow } from './futuresNow';

/** Asks the user. Answers how much is lost; null when it mustn't go. */
export type TrialQuestion = () => Promise<Decimal | null>;

const image = <Icon icon={TriangleAlert} size={56} className="text-warning" />;

const mayBeLost = (message: string, title = '') =>
  confirm({
    image,
    title,
    message,
    confirmText: l10nTranslate('assets_transferContinue'),
    cancelText: l10nTranslate('common_cancel'),
  });

/**
 * What has to be asked before something leaves the futures account: trial funds that are in use stop
 * it, and others are lost. Null when there is nothing to ask.
 */
export async function findTrialQuestion(
  client: QueryClient,
  coin: string,
): Promise<TrialQuestion | null> {
  const { bonus, futures } = await futuresNow(client);
  if (bonus === undefined) {
    return async () =>
      (await mayBeLost(l10nTranslate('assets_transferTips2'))) ? new Decimal(0) : null;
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
  const left = trialFundsLeft(bonus, futuresAccountOf(futures?.accountList, coin));
  if (left.isZero()) return null;
  return async () => {
    const agreed = await mayBeLost(
      l10nTranslate('assets_transferTrialExpireContent', { remain: formatDecimal(left, 2) }),
      l10nTranslate('assets_transferTrialExpireTitle'),
    );
    return agreed ? left : null;
  };
}
