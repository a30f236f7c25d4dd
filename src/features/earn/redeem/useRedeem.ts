import {
  REDEMPTION,
  type Redemption,
  type RedemptionResults,
  redemption,
  redemptions,
  useReloadEarn,
} from '@/data/earn';
import { type Outcome, useIsSending } from '@/data/sending';
import { push, usePage } from '@/navigation';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { arrivingOf, outcomeOfSeveral, refusalText } from './outcomeOfSeveral';
import type { Redeemed } from './Redeemed';

/** Redeems once, and leads to what came of it. */
export function useRedeem(onDone: () => void) {
  const reload = useReloadEarn();
  const { isStillHere } = usePage();
  const { isBusy, run } = useBusy();

  /** Whoever has gone on to another page is told in passing. */
  function show(
    result: Redeemed,
    inPassing = refusalText(result) ?? l10nTranslate('assets_redeemSuccess'),
  ) {
    if (isStillHere()) return void push('/earnRedeemResultScreen', { result });
    showToast(inPassing, result.status === 'success' ? 'success' : 'warning');
  }
  /** After a lost answer too: what the lists then show is what is certain. */
  function finish(outcome: Outcome | null) {
    if (!outcome) return;
    void reload();
    // Nor may the form offer once more what may have been carried out.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') onDone();
  }

  async function redeemOne(wanted: Redemption) {
    const { productName } = wanted.position;
    const outcome = await sendAndTell(redemption(wanted), {
      onRefused: (refusal, named) =>
        show(
          {
            status: 'failed',
            arrived: [],
            refused: [{ name: productName, reason: refusal.message }],
            isSeveral: false,
          },
          named(reasonOf(refusal, l10nTranslate('assets_redeemFailed'))),
        ),
    });
    finish(outcome);
    if (outcome?.kind !== 'placed') return;
    show({ status: 'success', arrived: [arrivingOf(wanted)], refused: [], isSeveral: false });
  }

  async function redeemSeveral(wanted: readonly Redemption[]) {
    const resultOf = (answer: RedemptionResults | null) =>
      outcomeOfSeveral(wanted, answer?.results);
    const outcome = await sendAndTell(
      { ...redemptions(wanted), instead: (answer) => refusalText(resultOf(answer)) },
      {
        onPlaced: (answer) => show(resultOf(answer)),
        refused: l10nTranslate('common_networkError'),
      },
    );
    finish(outcome);
  }

  return {
    redeem: (wanted: Redemption) => void run(() => redeemOne(wanted)),
    redeemSeveral: (wanted: readonly Redemption[]) => void run(() => redeemSeveral(wanted)),
    isBusy: useIsSending(REDEMPTION) || isBusy,
  };
}
