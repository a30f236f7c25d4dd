import type { QueryClient } from '@tanstack/react-query';
import { type AccountTotals, balanceQueries } from '@/data/assets/accounts';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { askLatest } from '@/net/http';
import { watchAbsence } from '@/platform/appLifecycle';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import type { Verdict } from '@/views/sending';

const BITCOIN_DECIMALS = 8;

export const inBitcoin = (total: string) => `${formatDecimal(total, BITCOIN_DECIMALS)} BTC`;

/** So much the prices may add while the user fetches the codes; to nothing they add nothing. */
const BY_PRICES = 1.02;

const isMore = (now: string | null, before: string | null) =>
  toDecimalOrZero(now).gt(toDecimalOrZero(before).times(BY_PRICES));

/** Each of the two changes with the prices; both together grow by more when something has come. */
export const hasGrown = (now: AccountTotals, before: AccountTotals) =>
  isMore(now.totalbalance, before.totalbalance) &&
  (!now.totalbalanceUsdt || isMore(now.totalbalanceUsdt, before.totalbalanceUsdt));

const GIVEN_UP: Verdict = { isDone: true, data: null, spent: false };

/**
 * Money may come while the user fetches the codes, and he has agreed to lose `agreed`. What this gives is
 * asked before the deletion leaves: null when it may. Whoever has put the phone away meanwhile is asked, too.
 */
export function watchAgreedSum(client: QueryClient, agreed: AccountTotals) {
  const session = currentSession();
  let sum = agreed;
  return async (): Promise<Verdict | null> => {
    const absence = watchAbsence();
    const asking = askLatest(client, balanceQueries.total).catch(() => null);
    const latest = await whileLoading(asking).finally(absence.end);
    if (!isCurrent(session)) return GIVEN_UP;
    if (!latest?.totalbalance) {
      return { isDone: false, message: l10nTranslate('common_networkError') };
    }
    if (!hasGrown(latest, sum) && !absence.wasAway()) return null;
    const agrees = await confirm({
      message: l10nTranslate('mine_personalDeactivateAccountCheckBoxLabel', {
        balance: inBitcoin(latest.totalbalance),
      }),
      confirmText: l10nTranslate('mine_personalDeactivateAccount'),
      cancelText: l10nTranslate('common_cancel'),
    });
    if (!agrees || !isCurrent(session)) return GIVEN_UP;
    sum = latest;
    return null;
  };
}
