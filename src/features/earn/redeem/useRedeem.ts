import { useQueryClient } from '@tanstack/react-query';
import { markSpotUnknown } from '@/data/assets/accounts';
import {
  batchRedeemAction,
  markEarnUnknown,
  REDEMPTION_KEY,
  type Redemption,
  type RedemptionResults,
  redeemPositionAction,
  reloadEarn,
} from '@/data/earn';
import { type Outcome, useIsSending } from '@/data/sending';
import { push } from '@/navigation';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { type OutcomeReporter, sendAndShowOutcome } from '@/views/sending';
import type { RedemptionResult } from './RedemptionResult';
import { arrivingAmountOf, refusalText, summarizeRedemptions } from './summarizeRedemptions';

/**
 * Returns a function that shows the result: on a page, or in a short message if the user has left
 * the form by then.
 */
function watchResult() {
  const isHere = createStillHereCheck();
  return (
    result: RedemptionResult,
    { showMessage }: OutcomeReporter,
    inPassing = refusalText(result) ?? l10nTranslate('assets_redeemSuccess'),
  ) => {
    if (isHere()) return void push('/earnRedeemResultScreen', { result });
    showMessage(inPassing, result.status === 'success' ? 'success' : 'warning');
  };
}

/** Redeems positions and shows the result. Calls `onDone` when the form has to be cleared. */
export function useRedeem(onDone: () => void) {
  const client = useQueryClient();
  const { isBusy, run } = useBusy();

  /** Reloads the positions even if the outcome is unknown: only they show what happened. */
  function finish(outcome: Outcome | null, wanted: readonly Redemption[]) {
    if (!outcome) return;
    // The redemption may have gone through, so the form must not offer the old amounts again.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') {
      onDone();
      const coins = wanted.map(({ position }) => position.symbol);
      markEarnUnknown(client, coins);
      markSpotUnknown(client, coins);
    }
    void reloadEarn(client);
  }

  async function redeemOne(wanted: Redemption) {
    const { productName } = wanted.position;
    const show = watchResult();
    const outcome = await sendAndShowOutcome(redeemPositionAction(wanted), {
      onRefused: (refusal, telling) =>
        show(
          {
            status: 'failed',
            arrived: [],
            refused: [{ name: productName, reason: refusal.message }],
            isSeveral: false,
          },
          telling,
          failureMessageOf(refusal, l10nTranslate('assets_redeemFailed')),
        ),
      onPlaced(_outcome, telling) {
        const arrived = [arrivingAmountOf(wanted)];
        show({ status: 'success', arrived, refused: [], isSeveral: false }, telling);
      },
    });
    finish(outcome, [wanted]);
  }

  async function redeemSeveral(wanted: readonly Redemption[]) {
    const show = watchResult();
    const resultOf = (answer: RedemptionResults | null) =>
      summarizeRedemptions(wanted, answer?.results);
    const outcome = await sendAndShowOutcome(
      { ...batchRedeemAction(wanted), instead: (answer) => refusalText(resultOf(answer)) },
      {
        onPlaced: ({ data }, telling) => show(resultOf(data), telling),
        refused: l10nTranslate('common_networkError'),
      },
    );
    finish(outcome, wanted);
  }

  return {
    redeem: (wanted: Redemption) => void run(() => redeemOne(wanted)),
    redeemSeveral: (wanted: readonly Redemption[]) => void run(() => redeemSeveral(wanted)),
    isBusy: useIsSending(REDEMPTION_KEY) || isBusy,
  };
}
