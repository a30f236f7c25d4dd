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
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '../sending';
import { findTrialQuestion } from './findTrialQuestion';

/** The exchange says it in words only. */
const isAboutLiquidation = (message: string) => /强平|强制平仓|強平|強制平倉|liquid/i.test(message);

const tellRefusal = (refusal: Refusal, named: (text: string) => string | undefined) =>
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

  /** It leaves right after the tap, or after the user has answered: that is a tap of its own. */
  async function askAndSend(wanted: Transfer) {
    const session = currentSession();
    const words = {
      placed: l10nTranslate('assets_transferableSuccess'),
      onRefused: tellRefusal,
    };
    const question =
      wanted.from === 'futures' ? findTrialQuestion(client, wanted.coin) : Promise.resolve(null);
    const mayLeave = async () => (await question) === null;
    const outcome = await sendAndTell({ ...transfer(wanted), mayLeave }, words);
    const ask = outcome ? null : await question;
    if (!ask || !isCurrent(session)) return { outcome, lost: null };
    const lost = await ask();
    if (lost === null || !isCurrent(session)) return { outcome: null, lost };
    // What is lost with it is told below.
    const { placed, ...others } = words;
    const action = { ...transfer(wanted), isTap: false };
    return { outcome: await sendAndTell(action, lost.gt(0) ? others : words), lost };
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
    }
    return true;
  }

  return {
    send: async (wanted: Transfer) => (await run(() => sendNow(wanted))) === true,
    isSending: isBusy || isSending,
  };
}
