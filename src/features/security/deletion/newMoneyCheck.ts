import type { QueryClient } from '@tanstack/react-query';
import { type AccountTotals, balanceQueries } from '@/data/assets/accounts';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { fetchLatest } from '@/net/http';
import { detectBackgrounding } from '@/platform/appLifecycle';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import type { VerificationResult } from '@/views/sending';

const BITCOIN_DECIMALS = 8;

export const bitcoinText = (total: string) => `${formatDecimal(total, BITCOIN_DECIMALS)} BTC`;

/**
 * Factor by which rising prices may increase the balance while the user fetches the codes. Any
 * larger increase is new money, and so is any increase from zero.
 */
const MAX_PRICE_FACTOR = 1.02;

const hasGrown = (now: string | null, before: string | null) =>
  toDecimalOrZero(now).gt(toDecimalOrZero(before).times(MAX_PRICE_FACTOR));

/**
 * Returns whether money has arrived. The totals in BTC and in USDT each vary with the prices, but
 * both grow by more than `MAX_PRICE_FACTOR` only with new money.
 */
export const hasReceivedMoney = (now: AccountTotals, before: AccountTotals) =>
  hasGrown(now.totalbalance, before.totalbalance) &&
  (!now.totalbalanceUsdt || hasGrown(now.totalbalanceUsdt, before.totalbalanceUsdt));

/** Closes the code sheet. Nothing was sent. */
const CANCELLED: VerificationResult = { isDone: true, data: null, areCodesUsed: false };

/**
 * Returns a function to call right before the deletion is sent. It returns null if the deletion can
 * be sent. If money has arrived since the user agreed to lose `agreed`, or if the app was in the
 * background during the check, it asks the user again.
 */
export function createNewMoneyCheck(client: QueryClient, agreed: AccountTotals) {
  const session = currentSession();
  let agreedTotals = agreed;
  return async (): Promise<VerificationResult | null> => {
    const backgrounding = detectBackgrounding();
    const request = fetchLatest(client, balanceQueries.total).catch(() => null);
    const latest = await blockPageWhile(request).finally(backgrounding.end);
    if (!isCurrentSession(session)) return CANCELLED;
    if (!latest?.totalbalance) {
      return { isDone: false, message: l10nTranslate('common_networkError') };
    }
    if (!hasReceivedMoney(latest, agreedTotals) && !backgrounding.wasAway()) return null;
    const agrees = await confirm({
      message: l10nTranslate('mine_personalDeactivateAccountCheckBoxLabel', {
        balance: bitcoinText(latest.totalbalance),
      }),
      confirmText: l10nTranslate('mine_personalDeactivateAccount'),
      cancelText: l10nTranslate('common_cancel'),
    });
    if (!agrees || !isCurrentSession(session)) return CANCELLED;
    agreedTotals = latest;
    return null;
  };
}
