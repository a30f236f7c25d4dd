import { useQueryClient } from '@tanstack/react-query';
import { markSpotUnknown } from '@/data/assets/accounts';
import {
  type BatchRedemptionResponse,
  batchRedeemAction,
  markEarnUnknown,
  REDEMPTION_KEY,
  type Redemption,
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
function createResultPresenter() {
  const isStillHere = createStillHereCheck();
  return (
    result: RedemptionResult,
    { showMessage }: OutcomeReporter,
    toastText = refusalText(result) ?? l10nTranslate('assets_redeemSuccess'),
  ) => {
    if (isStillHere()) return void push('/earnRedeemResultScreen', { result });
    showMessage(toastText, result.status === 'success' ? 'success' : 'warning');
  };
}

/** Redeems positions and shows the result. Calls `onDone` when the form has to be cleared. */
export function useRedeem(onDone: () => void) {
  const client = useQueryClient();
  const { isBusy, run } = useBusy();

  /** Reloads the positions even if the outcome is unknown: only they show what happened. */
  function finish(outcome: Outcome | null, redemptions: readonly Redemption[]) {
    if (!outcome) return;
    // The redemption may have gone through, so the form must not offer the old amounts again.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') {
      onDone();
      const coins = redemptions.map(({ position }) => position.symbol);
      markEarnUnknown(client, coins);
      markSpotUnknown(client, coins);
    }
    void reloadEarn(client);
  }

  async function redeemOne(redemption: Redemption) {
    const { productName } = redemption.position;
    const show = createResultPresenter();
    const outcome = await sendAndShowOutcome(redeemPositionAction(redemption), {
      onRefused: (refusal, reporter) =>
        show(
          {
            status: 'failed',
            arrived: [],
            refused: [{ name: productName, reason: refusal.message }],
            isSeveral: false,
          },
          reporter,
          failureMessageOf(refusal, l10nTranslate('assets_redeemFailed')),
        ),
      onPlaced(_outcome, reporter) {
        const arrived = [arrivingAmountOf(redemption)];
        show({ status: 'success', arrived, refused: [], isSeveral: false }, reporter);
      },
    });
    finish(outcome, [redemption]);
  }

  async function redeemSeveral(redemptions: readonly Redemption[]) {
    const show = createResultPresenter();
    const resultOf = (response: BatchRedemptionResponse | null) =>
      summarizeRedemptions(redemptions, response?.results);
    const outcome = await sendAndShowOutcome(
      {
        ...batchRedeemAction(redemptions),
        deviationText: (response) => refusalText(resultOf(response)),
      },
      {
        onPlaced: ({ data }, reporter) => show(resultOf(data), reporter),
        refused: l10nTranslate('common_networkError'),
      },
    );
    finish(outcome, redemptions);
  }

  return {
    redeem: (redemption: Redemption) => void run(() => redeemOne(redemption)),
    redeemSeveral: (redemptions: readonly Redemption[]) =>
      void run(() => redeemSeveral(redemptions)),
    isBusy: useIsSending(REDEMPTION_KEY) || isBusy,
  };
}
