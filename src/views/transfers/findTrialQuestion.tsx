import type { QueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { balanceQueries } from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { MINUTE } from '@/lib/dates';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { isTradingBonus, trialFundsLeft } from '@/lib/transfers';
import { withinTime } from '@/lib/withinTime';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';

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

/** The user has tapped and waits: what isn't known by then is asked of him. */
const PATIENCE_MS = 1500;

/** On a slow line what the form has just loaded still holds. */
function recent<T>(client: QueryClient, queryKey: readonly unknown[]): T | undefined {
  const state = client.getQueryState<T>(queryKey);
  return state && Date.now() - state.dataUpdatedAt < MINUTE ? state.data : undefined;
}

/** As they are now; undefined where the exchange doesn't answer. */
async function bonusNow(client: QueryClient, coin: string) {
  const known = <T,>(answer: Promise<T>, queryKey: readonly unknown[]) =>
    withinTime(answer, PATIENCE_MS).catch(() => recent<T>(client, queryKey));
  const { futures } = balanceQueries;
  const [bonus, assets] = await Promise.all([
    known(client.fetchQuery({ ...activeBonusQuery, retry: false }), activeBonusQuery.queryKey),
    known(client.fetchQuery({ ...futures, retry: false }), futures.queryKey),
  ]);
  return { bonus, account: assets?.accountList.find(({ symbol }) => symbol === coin) };
}

/**
 * What has to be asked before something leaves the futures account: trial funds that are in use stop
 * it, and others are lost. Null when there is nothing to ask.
 */
export async function findTrialQuestion(
  client: QueryClient,
  coin: string,
): Promise<TrialQuestion | null> {
  const { bonus, account } = await bonusNow(client, coin);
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
  const left = trialFundsLeft(bonus, account);
  if (left.isZero()) return null;
  return async () => {
    const agreed = await mayBeLost(
      l10nTranslate('assets_transferTrialExpireContent', { remain: formatDecimal(left, 2) }),
      l10nTranslate('assets_transferTrialExpireTitle'),
    );
    return agreed ? left : null;
  };
}
