import { useQueryClient } from '@tanstack/react-query';
import { forgetSpot } from '@/data/assets/accounts';
import {
  forgetEarn,
  REDEMPTION,
  type Redemption,
  type RedemptionResults,
  redemption,
  redemptions,
  reloadEarn,
} from '@/data/earn';
import { type Outcome, useIsSending } from '@/data/sending';
import { push } from '@/navigation';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { sendAndTell, type Telling } from '@/views/sending';
import { arrivingOf, outcomeOfSeveral, refusalText } from './outcomeOfSeveral';
import type { Redeemed } from './Redeemed';

/** Shows what came of it; whoever has gone on to another page by then is told in passing. */
function watchResult() {
  const isHere = watchPlace();
  return (
    result: Redeemed,
    { say }: Telling,
    inPassing = refusalText(result) ?? l10nTranslate('assets_redeemSuccess'),
  ) => {
    if (isHere()) return void push('/earnRedeemResultScreen', { result });
    say(inPassing, result.status === 'success' ? 'success' : 'warning');
  };
}

/** Redeems once, and leads to what came of it. */
export function useRedeem(onDone: () => void) {
  const client = useQueryClient();
  const { isBusy, run } = useBusy();

  /** After a lost answer too: what the lists then show is what is certain. */
  function finish(outcome: Outcome | null, wanted: readonly Redemption[]) {
    if (!outcome) return;
    // Nor may the form offer once more what may have been carried out.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') {
      onDone();
      const coins = wanted.map(({ position }) => position.symbol);
      forgetEarn(client, coins);
      forgetSpot(client, coins);
    }
    void reloadEarn(client);
  }

  async function redeemOne(wanted: Redemption) {
    const { productName } = wanted.position;
    const show = watchResult();
    const outcome = await sendAndTell(redemption(wanted), {
      onRefused: (refusal, telling) =>
        show(
          {
            status: 'failed',
            arrived: [],
            refused: [{ name: productName, reason: refusal.message }],
            isSeveral: false,
          },
          telling,
          reasonOf(refusal, l10nTranslate('assets_redeemFailed')),
        ),
      onPlaced(_outcome, telling) {
        const arrived = [arrivingOf(wanted)];
        show({ status: 'success', arrived, refused: [], isSeveral: false }, telling);
      },
    });
    finish(outcome, [wanted]);
  }

  async function redeemSeveral(wanted: readonly Redemption[]) {
    const show = watchResult();
    const resultOf = (answer: RedemptionResults | null) =>
      outcomeOfSeveral(wanted, answer?.results);
    const outcome = await sendAndTell(
      { ...redemptions(wanted), instead: (answer) => refusalText(resultOf(answer)) },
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
    isBusy: useIsSending(REDEMPTION) || isBusy,
  };
}
