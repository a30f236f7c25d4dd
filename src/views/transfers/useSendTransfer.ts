import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { markSpotUnknown, reloadBalances, transferableAmount } from '@/data/assets/accounts';
import { markEarnUnknown, reloadEarn } from '@/data/earn';
import { activeBonusQuery } from '@/data/futures/orders';
import { MAX_TAP_AGE_MS, type Refusal, startTapStopwatch } from '@/data/sending';
import { type Transfer, transferAction } from '@/data/transfers';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import type { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { roundTransferAmount } from '@/lib/transfers';
import { failureMessageOf } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import {
  type OutcomeReporter,
  queueOutcomeDialog,
  sendAndShowOutcome,
  showActionNotSent,
} from '../sending';
import { findTrialFundsWarning } from './findTrialFundsWarning';
import { loadFuturesFunds } from './loadFuturesFunds';

/** No error code is known for this case, so it is recognised by the exchange's message. */
const isAboutLiquidation = (message: string) => /强平|强制平仓|強平|強制平倉|liquid/i.test(message);

function showRefusal(
  refusal: Refusal,
  { showMessage, addTitle }: OutcomeReporter,
  isStillHere: boolean,
) {
  if (!isAboutLiquidation(refusal.message)) return showMessage(failureMessageOf(refusal));
  const show = () =>
    confirm({
      title: l10nTranslate('assets_reminder'),
      message: addTitle(l10nTranslate('assets_transferLiquidationRiskContent')),
      confirmText: l10nTranslate('common_confirm'),
    });
  return queueOutcomeDialog(show, { isStillHere });
}

/** Tells the user how much of their trial funds they have lost with the transfer. */
const showLostFunds = (lost: Decimal, { addTitle }: OutcomeReporter) =>
  queueOutcomeDialog(() =>
    confirm({
      title: l10nTranslate('assets_transferTrialExpiredTitle'),
      message: addTitle(
        l10nTranslate('assets_transferTrialRecoveredContent', { amount: formatDecimal(lost, 2) }),
      ),
      confirmText: l10nTranslate('common_confirm'),
    }),
  );

/** Returns whether the amount changes with the prices of open positions. */
const dependsOnPrices = ({ from, isAll }: Transfer) => from === 'futures' && isAll === true;

/**
 * Open positions change the amount that can leave the futures account. Returns the transfer with
 * the amount at the tap or the current one, whichever is lower. Returns null if checking that took
 * too long or the user has gone to another page.
 */
async function limitToTransferable(
  transfer: Transfer,
  client: QueryClient,
): Promise<Transfer | null> {
  const session = currentSession();
  const elapsed = startTapStopwatch();
  const isStillHere = createStillHereCheck();
  const transferable = transferableAmount('futures', transfer.coin, await loadFuturesFunds(client));
  if (!isCurrentSession(session)) return null;
  if (elapsed() > MAX_TAP_AGE_MS || !isStillHere()) {
    showActionNotSent(transferAction(transfer));
    return null;
  }
  return transferable?.gt(0) && transferable.lt(transfer.amount)
    ? { ...transfer, amount: roundTransferAmount(transferable, 'futures').toFixed() }
    : transfer;
}

/** Reloads the data of an account that isn't updated automatically after a transfer. */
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
 * Returns `send`, the only function to use for transfers between the user's accounts. It asks for
 * confirmation where necessary, sends the transfer, shows the outcome, and resolves to true if the
 * funds have arrived. `clear` empties the form, so that a transfer that may have been sent isn't
 * offered again.
 */
export function useSendTransfer(clear: () => void) {
  const client = useQueryClient();
  const { isBusy, run } = useBusy();

  /**
   * Sends the transfer right after the tap. If the user has to answer a question first, their
   * answer counts as a new tap.
   */
  async function askAndSend(tappedTransfer: Transfer) {
    const session = currentSession();
    const isStillHere = createStillHereCheck();
    const messages = {
      placed: l10nTranslate('assets_transferableSuccess'),
      onRefused: (refusal: Refusal, reporter: OutcomeReporter) =>
        showRefusal(refusal, reporter, isStillHere()),
    };
    const warningCheck =
      tappedTransfer.from === 'futures'
        ? findTrialFundsWarning(client, tappedTransfer.coin)
        : Promise.resolve(null);
    const transfer = dependsOnPrices(tappedTransfer)
      ? await limitToTransferable(tappedTransfer, client)
      : tappedTransfer;
    if (!transfer) return null;
    const checkBeforeSending = async () => (await blockPageWhile(warningCheck)) === null;
    const outcome = await sendAndShowOutcome(
      { ...transferAction(transfer), checkBeforeSending },
      messages,
    );
    // If there is a warning, the transfer hasn't been sent yet: the user has to confirm it first.
    const confirmLoss = outcome ? null : await warningCheck;
    if (!confirmLoss || !isCurrentSession(session) || !isStillHere()) return outcome;
    const lost = await confirmLoss();
    if (lost === null || !isCurrentSession(session)) return null;
    const confirmedTransfer = dependsOnPrices(transfer)
      ? await limitToTransferable(transfer, client)
      : transfer;
    if (!confirmedTransfer) return null;
    const onPlaced = (_outcome: unknown, reporter: OutcomeReporter) =>
      showLostFunds(lost, reporter);
    const action = { ...transferAction(confirmedTransfer), isTap: false };
    return sendAndShowOutcome(action, { ...messages, ...(lost.gt(0) && { onPlaced }) });
  }

  async function sendAndReload(transfer: Transfer): Promise<boolean> {
    const outcome = await askAndSend(transfer);
    if (!outcome) return false;
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') {
      clear();
      const { from, to, coin } = transfer;
      if ([from, to].includes('spot')) markSpotUnknown(client, [coin]);
      if ([from, to].includes('earn')) markEarnUnknown(client, [coin]);
    }
    // Reload after a missing response too: the new balances show whether the transfer went through.
    for (const account of ACCOUNT_KINDS) void RELOADS[account](client);
    return outcome.kind === 'placed';
  }

  return {
    send: async (transfer: Transfer) => (await run(() => sendAndReload(transfer))) === true,
    isSending: isBusy,
  };
}
