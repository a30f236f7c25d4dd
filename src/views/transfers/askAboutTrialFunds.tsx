import type { QueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { balanceQueries } from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { isTradingBonus, trialFundsLeft } from '@/lib/transfers';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';

const image = <Icon icon={TriangleAlert} size={56} className="text-warning" />;

const mayBeLost = (message: string, title = '') =>
  confirm({
    image,
    title,
    message,
    confirmText: l10nTranslate('assets_transferContinue'),
    cancelText: l10nTranslate('common_cancel'),
  });

/** As they are now; undefined where the exchange doesn't answer. */
async function bonusNow(client: QueryClient, coin: string) {
  const [bonus, assets] = await Promise.all([
    client.fetchQuery({ ...activeBonusQuery, retry: false }).catch(() => undefined),
    client.fetchQuery({ ...balanceQueries.futures, retry: false }).catch(() => undefined),
  ]);
  return { bonus, account: assets?.accountList.find(({ symbol }) => symbol === coin) };
}

/**
 * For what is about to leave the futures account: trial funds that are in use stop it, and others
 * are lost, so the user is asked. Answers how much that will be; null when it mustn't go.
 */
export async function askAboutTrialFunds(
  client: QueryClient,
  coin: string,
): Promise<Decimal | null> {
  const { bonus, account } = await whileLoading(bonusNow(client, coin));
  const nothing = new Decimal(0);
  if (bonus === undefined) {
    return (await mayBeLost(l10nTranslate('assets_transferTips2'))) ? nothing : null;
  }
  if (isTradingBonus(bonus)) return nothing;
  if (toDecimalOrZero(bonus?.frozenAmount).gt(0)) {
    await confirm({
      image,
      title: l10nTranslate('growth_trialInUseTitle'),
      message: l10nTranslate('growth_trialFrozenTransfer'),
      confirmText: l10nTranslate('common_iKnow'),
    });
    return null;
  }
  const left = trialFundsLeft(bonus, account);
  if (left.isZero()) return nothing;
  const remain = formatDecimal(left, 2);
  const agreed = await mayBeLost(
    l10nTranslate('assets_transferTrialExpireContent', { remain }),
    l10nTranslate('assets_transferTrialExpireTitle'),
  );
  return agreed ? left : null;
}
