import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { balanceOf, balanceQueries } from '@/data/assets/accounts';
import { CARD_API, fetchUserCards, isCardActionAvailable, type UserCard } from '@/data/cards';
import { canSendOrNotify } from '@/data/sending';
import { type CardCosts, cardCosts, checkCardCosts } from '@/lib/cards';
import { tryParseDecimal } from '@/lib/decimal';
import { anything } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { verifyForAction } from '@/views/security/verification';
import { queueOutcomeDialog, sendAndShowOutcome } from '@/views/sending';
import { cardName } from '../cardName';
import { showResult } from '../showResult';
import { useReloadCards } from '../useReloadCards';
import { confirmTopUp } from './confirmTopUp';
import { cardTopUpLookUp } from './topUp.lookUp';
import { termsOf } from './useTopUpForm';

/**
 * Returns whether the same top-up could still succeed after a refusal. The exchange doesn't say
 * whether the codes were wrong, or whether the card, its terms or the balance have changed. Also
 * true if these can't be loaded.
 */
async function isStillPossible(client: QueryClient, { cardNo }: UserCard, costs: CardCosts) {
  const [cards, balances] = await Promise.all([
    fetchUserCards().catch(() => null),
    client.fetchQuery({ ...balanceQueries.spot, staleTime: 0 }).catch(() => null),
  ]);
  const balance = balances && tryParseDecimal(balanceOf(balances, 'USDT')?.normalBalance);
  if (!cards || !balance) return true;
  const card = cards.find((userCard) => userCard.cardNo === cardNo);
  const terms = card && termsOf(card);
  if (!terms || !isCardActionAvailable('topUp', card)) return false;
  const currentCosts = cardCosts(costs.amount, terms.feeRate);
  return currentCosts.fee.eq(costs.fee) && !checkCardCosts(currentCosts, terms, balance);
}

/** Returns a function that tops up the card after the user has confirmed the amounts. */
export function useTopUp(card: UserCard, clearAmount: () => void) {
  const client = useQueryClient();
  const reload = useReloadCards();
  const { run } = useBusy();
  const { cardNo } = card;
  const key = `cardTopUp ${cardNo}`;

  async function send(costs: CardCosts) {
    if (!(await confirmTopUp(card, costs))) return;
    const { amount, fee } = costs;
    const isStillHere = createStillHereCheck();
    const outcome = await sendAndShowOutcome(
      {
        key,
        path: `${CARD_API}/user/cardRecharge`,
        body: { cardNo, rechargeAmount: amount.toNumber(), fee: fee.toNumber() },
        read: anything,
        lookUp: cardTopUpLookUp({ cardNo, amount: amount.toString(), shown: cardName(card) }),
        verification: verifyForAction('card'),
      },
      {
        isFinal: async () => !(await isStillPossible(client, card, costs)),
        async onPlaced(_outcome, { showMessage }) {
          const text = l10nTranslate('assets_rechargeSuccessContent');
          const title = l10nTranslate('assets_rechargeSuccessTitle');
          if (isStillHere()) await showResult({ isSuccess: true, title, text });
          else showMessage(text, 'success');
        },
        onRefused: ({ message }, { addTitle }) =>
          queueOutcomeDialog(
            () =>
              showResult({
                isSuccess: false,
                title: l10nTranslate('assets_rechargeFailedTitle'),
                text: addTitle(message) ?? '',
              }),
            { isStillHere: isStillHere() },
          ),
      },
    );
    if (!outcome) return;
    void reload();
    // Clear the amount if it was paid, or may have been, so that the user doesn't pay it twice.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') clearAmount();
  }
  return (costs: CardCosts) => {
    // The previous top-up of this card may still be pending.
    if (canSendOrNotify(key)) void run(() => send(costs));
  };
}
