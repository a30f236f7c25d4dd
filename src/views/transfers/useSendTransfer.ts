import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { reloadEarn } from '@/data/earn';
import { activeBonusQuery } from '@/data/futures/orders';
import { type Refusal, useIsSending } from '@/data/sending';
import { type Transfer, transfer, transferKey } from '@/data/transfers';
import { formatDecimal } from '@/lib/numbers';
import { reasonOf } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '../sending';
import { findTrialQuestion } from './findTrialQuestion';

/** The exchange says it in words only. */
const isAboutLiquidation = (message: string) => /强平|强制平仓|強平|強制平倉|liquid/i.test(message);

const tellRefusal = (refusal: Refusal, named: (text: string) => string) =>
  isAboutLiquidation(refusal.message)
    ? confirm({
        title: l10nTranslate('assets_reminder'),
        message: l10nTranslate('assets_transferLiquidationRiskContent'),
        confirmText: l10nTranslate('common_confirm'),
      })
    : showToast(named(reasonOf(refusal)));

/**
 * The one way to move a coin between the user's accounts: it asks what has to be asked, sends, and
 * tells what came of it. `await send(wanted)` is true when the funds have arrived.
 */
export function useSendTransfer(coin: string) {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  const { isBusy, run } = useBusy({ endsWithHold: true });
  const isSending = useIsSending(transferKey(coin));
  const latest = useLatest(coin);

  /** By then another coin may be on its way, and the user would take the news for news of that. */
  const named = (wanted: Transfer) => (text: string) =>
    text && latest.current !== wanted.coin ? `${transfer(wanted).find.title()}: ${text}` : text;

  /** It leaves right after the tap, or after the user has answered: that is a tap of its own. */
  async function askAndSend(wanted: Transfer) {
    const session = currentSession();
    const words = { onRefused: (refusal: Refusal) => tellRefusal(refusal, named(wanted)) };
    const question =
      wanted.from === 'futures' ? findTrialQuestion(client, wanted.coin) : Promise.resolve(null);
    const mayLeave = async () => (await question) === null;
    const outcome = await sendAndTell({ ...transfer(wanted), mayLeave }, words);
    const ask = outcome ? null : await question;
    if (!ask || !isCurrent(session)) return { outcome, lost: null };
    const lost = await ask();
    const isAgreed = lost !== null && isCurrent(session);
    return {
      outcome: isAgreed ? await sendAndTell({ ...transfer(wanted), isTap: false }, words) : null,
      lost,
    };
  }

  async function sendNow(wanted: Transfer): Promise<boolean> {
    const { outcome, lost } = await askAndSend(wanted);
    if (!outcome) return false;
    // After a lost answer too: what the balances then show is what is certain.
    void client.invalidateQueries(activeBonusQuery);
    void reloadEarn(client);
    void reloadBalances('futures');
    if (outcome.kind !== 'placed') return false;
    if (lost?.gt(0)) {
      void confirm({
        title: l10nTranslate('assets_transferTrialExpiredTitle'),
        message: l10nTranslate('assets_transferTrialRecoveredContent', {
          amount: formatDecimal(lost, 2),
        }),
        confirmText: l10nTranslate('common_confirm'),
      });
    } else showToast(named(wanted)(l10nTranslate('assets_transferableSuccess')), 'success');
    return true;
  }

  return {
    send: async (wanted: Transfer) => (await run(() => sendNow(wanted))) === true,
    isSending: isBusy || isSending,
  };
}
