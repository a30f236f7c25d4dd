import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { balanceOf, balanceQueries } from '@/data/assets/accounts';
import { CARD_API, canDo, fetchUserCards, type UserCard } from '@/data/cards';
import { isFreeOrTell } from '@/data/sending';
import { type CardCosts, cardCosts, checkCardCosts } from '@/lib/cards';
import { tryParseDecimal } from '@/lib/decimal';
import { anything } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { proveFor } from '@/views/security/verification';
import { sendAndTell, tellInTurn } from '@/views/sending';
import { cardName } from '../cardName';
import { useReloadCards } from '../reloadCards';
import { showResult } from '../showResult';
import { confirmTopUp } from './confirmTopUp';
import { findTopUp } from './topUp.lookUp';
import { termsOf } from './useTopUpForm';

/**
 * After a refusal: nobody says whether the codes were wrong, or state, fee, limits or balance are no
 * longer what they were. What can't be asked now decides nothing.
 */
async function isStillPossible(client: QueryClient, { cardNo }: UserCard, costs: CardCosts) {
  const [cards, balances] = await Promise.all([
    fetchUserCards().catch(() => null),
    client.fetchQuery({ ...balanceQueries.spot, staleTime: 0 }).catch(() => null),
  ]);
  const balance = balances && tryParseDecimal(balanceOf(balances, 'USDT')?.normalBalance);
  if (!cards || !balance) return true;
  const card = cards.find((one) => one.cardNo === cardNo);
  const terms = card && termsOf(card);
  if (!terms || !canDo('topUp', card)) return false;
  const now = cardCosts(costs.amount, terms.feeRate);
  return now.fee.eq(costs.fee) && !checkCardCosts(now, terms, balance);
}

/** Tops a card up once, with what the user has confirmed. */
export function useTopUp(card: UserCard, clear: () => void) {
  const client = useQueryClient();
  const reload = useReloadCards();
  const { run } = useBusy();
  const { cardNo } = card;
  const key = `cardTopUp ${cardNo}`;

  async function send(costs: CardCosts) {
    if (!(await confirmTopUp(card, costs))) return;
    const { amount, fee } = costs;
    const isHere = watchPlace();
    const outcome = await sendAndTell(
      {
        key,
        path: `${CARD_API}/user/cardRecharge`,
        body: { cardNo, rechargeAmount: amount.toNumber(), fee: fee.toNumber() },
        read: anything,
        find: findTopUp({ cardNo, amount: amount.toString(), shown: cardName(card) }),
        proof: proveFor('card'),
      },
      {
        isFinal: async () => !(await isStillPossible(client, card, costs)),
        async onPlaced(_outcome, { say }) {
          const text = l10nTranslate('assets_rechargeSuccessContent');
          const title = l10nTranslate('assets_rechargeSuccessTitle');
          if (isHere()) await showResult({ isGood: true, title, text });
          else say(text, 'success');
        },
        onRefused: ({ message }, { named }) =>
          tellInTurn(
            () =>
              showResult({
                isGood: false,
                title: l10nTranslate('assets_rechargeFailedTitle'),
                text: named(message) ?? '',
              }),
            { isHere: isHere() },
          ),
      },
    );
    if (!outcome) return;
    void reload();
    // What has been, or may have been, carried out isn't offered once more.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') clear();
  }
  return (costs: CardCosts) => {
    // The last one may still be looked for.
    if (isFreeOrTell(key)) void run(() => send(costs));
  };
}
