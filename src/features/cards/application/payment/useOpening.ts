import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { CARD_API, useUserCards } from '@/data/cards';
import { useIsSending } from '@/data/sending';
import type { Decimal } from '@/lib/decimal';
import { flagOrFalse, record, textOrEmpty } from '@/lib/read';
import { usePage } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { proveFor } from '@/views/security/verification';
import { type Placed, sendAndTell, type Telling, tellInTurn } from '@/views/sending';
import { useReloadCards } from '../../reloadCards';
import { showCards } from '../../showCards';
import { showResult } from '../../showResult';
import { findNewCard } from '../application.lookUp';
import type { CardTypeDetail } from '../CardTypeDetail';
import { cardTypeQuery, fetchCardType } from '../queries';

/** One at a time, whichever card it is for. */
export const APPLICATION = 'cardApplication';

const readOpenCardResult = record({
  /** The issuer makes the holder first, who has yet to pass. */
  createHolder: flagOrFalse,
  createHolderOrderNo: textOrEmpty,
});

type OpenCardResult = ReturnType<typeof readOpenCardResult>;

/** What was confirmed, ready to leave. */
interface Opening {
  readonly request: 'openCard' | 'openCardRecharge';
  readonly body: object;
  /** In USDT. */
  readonly topUp: Decimal;
}

const isSameOffer = (one: CardTypeDetail, other: CardTypeDetail) =>
  one.feeRate === other.feeRate &&
  one.openCardAmount === other.openCardAmount &&
  one.firstRechargePrice === other.firstRechargePrice &&
  one.rechargeMaxAmount === other.rechargeMaxAmount &&
  one.holderCardVo?.status === other.holderCardVo?.status;

/** The order by which the making of the holder is followed; null where there was nobody to make. */
async function holderOrder(
  { id }: CardTypeDetail,
  { data, found }: Placed<OpenCardResult>,
): Promise<string | null> {
  if (data) return data.createHolder ? data.createHolderOrderNo : null;
  return (found && (await fetchCardType(id)).holderCardVo?.createHolderOrderNo) || null;
}

export async function tellSuccess() {
  const isHere = watchPlace();
  await showResult({
    isGood: true,
    title: l10nTranslate('assets_openCardApplySuccess'),
    text: l10nTranslate('assets_openCardApplySuccessContent'),
  });
  if (isHere()) showCards();
}

export const tellFailure = (text: string, place?: { readonly isHere: boolean }) =>
  tellInTurn(
    () => showResult({ isGood: false, title: l10nTranslate('assets_openCardApplyFailed'), text }),
    place,
  );

/** Pays for a new card, once. `review` is the order of a holder who has yet to pass. */
export function useOpening(type: CardTypeDetail, clear: () => void) {
  const client = useQueryClient();
  const reload = useReloadCards();
  const { close } = usePage();
  const { isBusy, run } = useBusy();
  const [review, setReview] = useState<string | null>(null);
  const cards = useUserCards();

  async function open({ request, body, topUp }: Opening) {
    // A new one is told by those that were there before.
    const others = cards.data;
    if (!others) {
      void cards.refetch();
      return showToast(l10nTranslate('assets_retryError'));
    }
    const isHere = watchPlace();
    const find = findNewCard({
      cardTypeId: type.cardTypeId,
      others: others.map(({ id }) => id),
      shown: { name: type.cardName, topUp: topUp.toFixed() },
    });
    async function tellPlaced(outcome: Placed<OpenCardResult>, { sayByName }: Telling) {
      const order = await holderOrder(type, outcome).catch(() => undefined);
      if (!isHere()) {
        sayByName(l10nTranslate('assets_openCardApplySuccess'), 'success');
        close();
      } else if (order === undefined) showCards();
      else if (order === null) await tellSuccess();
      else setReview(order);
    }
    // Until then the form stays still.
    let told: Promise<void> | undefined;
    const outcome = await sendAndTell(
      {
        key: APPLICATION,
        path: `${CARD_API}/${request}`,
        body,
        read: readOpenCardResult,
        find,
        proof: proveFor('card'),
      },
      {
        // No other code helps where the card itself, or its holder, isn't as it was.
        isFinal: () =>
          client.fetchQuery({ ...cardTypeQuery(type.id), staleTime: 0 }).then(
            (latest) => !isSameOffer(latest, type),
            () => false,
          ),
        onPlaced(placed, telling) {
          told = tellPlaced(placed, telling);
          return told;
        },
        onRefused: ({ message }, { named }) =>
          tellFailure(named(message) ?? '', { isHere: isHere() }),
      },
    );
    if (!outcome) return;
    void reload();
    // What has been, or may have been, paid isn't offered once more.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') clear();
    await told;
  }

  return {
    open: (opening: Opening) => void run(() => open(opening)),
    isBusy: useIsSending(APPLICATION) || isBusy,
    review,
    /** Back to the form, which by then knows what has become of the holder. */
    async endReview() {
      await client.invalidateQueries(cardTypeQuery(type.id));
      setReview(null);
    },
  };
}
