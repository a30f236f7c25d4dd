import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { forgetSpot, reloadBalances, transferable } from '@/data/assets/accounts';
import { forgetEarn, reloadEarn } from '@/data/earn';
import { activeBonusQuery } from '@/data/futures/orders';
import { type Refusal, sinceTap, TAP_COUNTS_MS } from '@/data/sending';
import { type Transfer, transfer } from '@/data/transfers';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { sentAmount } from '@/lib/transfers';
import { reasonOf } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { sendAndTell, type Telling, tellDropped, tellInTurn } from '../sending';
import { findTrialQuestion } from './findTrialQuestion';
import { futuresNow } from './futuresNow';

/** The exchange says it in words only. */
const isAboutLiquidation = (message: string) => /强平|强制平仓|強平|強制平倉|liquid/i.test(message);

function tellRefusal(refusal: Refusal, { say, named }: Telling, isHere: boolean) {
  if (!isAboutLiquidation(refusal.message)) return say(reasonOf(refusal));
  const show = () =>
    confirm({
      title: l10nTranslate('assets_reminder'),
      message: named(l10nTranslate('assets_transferLiquidationRiskContent')),
      confirmText: l10nTranslate('common_confirm'),
    });
  return tellInTurn(show, { isHere });
}

/** The trial funds that have gone with a transfer. */
const tellLost = (lost: Decimal, { named }: Telling) =>
  tellInTurn(() =>
    confirm({
      title: l10nTranslate('assets_transferTrialExpiredTitle'),
      message: named(
        l10nTranslate('assets_transferTrialRecoveredContent', { amount: formatDecimal(lost, 2) }),
      ),
      confirmText: l10nTranslate('common_confirm'),
    }),
  );

const movesWithPrices = ({ from, isAll }: Transfer) => from === 'futures' && isAll === true;

/**
 * Open positions change what can leave the futures account. Of all that was there at the tap and all that
 * is there now the lower sum goes. Null when it is too late for either.
 */
async function lowerSum(wanted: Transfer, client: QueryClient): Promise<Transfer | null> {
  const session = currentSession();
  const elapsed = sinceTap();
  const isHere = watchPlace();
  const free = transferable('futures', wanted.coin, await futuresNow(client));
  if (!isCurrent(session)) return null;
  if (elapsed() > TAP_COUNTS_MS || !isHere()) {
    tellDropped(transfer(wanted));
    return null;
  }
  return free?.gt(0) && free.lt(wanted.amount)
    ? { ...wanted, amount: sentAmount(free, 'futures').toFixed() }
    : wanted;
}

/** What shows what lies in an account, and doesn't hear of a transfer by itself. */
const RELOADS: Readonly<Record<AccountKind, (client: QueryClient) => unknown>> = {
  spot: () => {},
  futures(client) {
    void client.invalidateQueries(activeBonusQuery);
    return reloadBalances(client, ['futures']);
  },
  copying: () => {},
  earn: reloadEarn,
};

/**
 * The one way to move a coin between the user's accounts: it asks what has to be asked, sends, and
 * tells what came of it. `await send(wanted)` is true when the funds have arrived; `clear` empties the form,
 * which must not offer once more what may have left.
 */
export function useSendTransfer(clear: () => void) {
  const client = useQueryClient();
  const { isBusy, run } = useBusy();

  /** It leaves right after the tap, or after the user has answered: that is a tap of its own. */
  async function askAndSend(tapped: Transfer) {
    const session = currentSession();
    const isHere = watchPlace();
    const words = {
      placed: l10nTranslate('assets_transferableSuccess'),
      onRefused: (refusal: Refusal, telling: Telling) => tellRefusal(refusal, telling, isHere()),
    };
    const question =
      tapped.from === 'futures' ? findTrialQuestion(client, tapped.coin) : Promise.resolve(null);
    const wanted = movesWithPrices(tapped) ? await lowerSum(tapped, client) : tapped;
    if (!wanted) return null;
    const mayLeave = async () => (await whileLoading(question)) === null;
    const outcome = await sendAndTell({ ...transfer(wanted), mayLeave }, words);
    const ask = outcome ? null : await question;
    if (!ask || !isCurrent(session) || !isHere()) return outcome;
    const lost = await ask();
    if (lost === null || !isCurrent(session)) return null;
    const agreed = movesWithPrices(wanted) ? await lowerSum(wanted, client) : wanted;
    if (!agreed) return null;
    const onPlaced = (_outcome: unknown, telling: Telling) => tellLost(lost, telling);
    const action = { ...transfer(agreed), isTap: false };
    return sendAndTell(action, { ...words, ...(lost.gt(0) && { onPlaced }) });
  }

  async function sendNow(wanted: Transfer): Promise<boolean> {
    const outcome = await askAndSend(wanted);
    if (!outcome) return false;
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') {
      clear();
      const { from, to, coin } = wanted;
      if ([from, to].includes('spot')) forgetSpot(client, [coin]);
      if ([from, to].includes('earn')) forgetEarn(client, [coin]);
    }
    // After a lost answer too: what the balances then show is what is certain.
    for (const account of ACCOUNT_KINDS) void RELOADS[account](client);
    return outcome.kind === 'placed';
  }

  return {
    send: async (wanted: Transfer) => (await run(() => sendNow(wanted))) === true,
    isSending: isBusy,
  };
}
