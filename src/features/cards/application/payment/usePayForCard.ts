import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { CARD_API, useUserCards } from '@/data/cards';
import { useIsSending } from '@/data/sending';
import type { Decimal } from '@/lib/decimal';
import { flagOrFalse, record, textOrEmpty } from '@/lib/read';
import { usePage } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { verifyForAction } from '@/views/security/verification';
import {
  type OutcomeReporter,
  type PlacedOutcome,
  queueOutcomeDialog,
  sendAndShowOutcome,
} from '@/views/sending';
import { openCardsPage } from '../../openCardsPage';
import { showResult } from '../../showResult';
import { useReloadCards } from '../../useReloadCards';
import { cardApplicationLookUp } from '../application.lookUp';
import type { CardTypeDetail } from '../CardTypeDetail';
import { cardTypeQuery, fetchCardType } from '../queries';

/** The key doesn't name the card, so only one application can be pending. */
export const APPLICATION_KEY = 'cardApplication';

const readOpenCardResult = record({
  /** Whether the card issuer has yet to create and approve the holder. */
  createHolder: flagOrFalse,
  createHolderOrderNo: textOrEmpty,
});

type OpenCardResult = ReturnType<typeof readOpenCardResult>;

/** Application that the user has confirmed. */
interface ConfirmedApplication {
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

/** Returns the order number for `holderReviewQuery`, or null if no holder has to be created. */
async function findReviewOrderNo(
  { id }: CardTypeDetail,
  { data, found }: PlacedOutcome<OpenCardResult>,
): Promise<string | null> {
  if (data) return data.createHolder ? data.createHolderOrderNo : null;
  return (found && (await fetchCardType(id)).holderCardVo?.createHolderOrderNo) || null;
}

export async function showApplicationSuccess() {
  const isStillHere = createStillHereCheck();
  await showResult({
    isSuccess: true,
    title: l10nTranslate('assets_openCardApplySuccess'),
    text: l10nTranslate('assets_openCardApplySuccessContent'),
  });
  if (isStillHere()) openCardsPage();
}

export const showApplicationFailure = (text: string, options?: { readonly isStillHere: boolean }) =>
  queueOutcomeDialog(
    () =>
      showResult({ isSuccess: false, title: l10nTranslate('assets_openCardApplyFailed'), text }),
    options,
  );

/**
 * Pays for a new card. `reviewOrderNo` is the order number of a holder who is still under review,
 * otherwise null.
 */
export function usePayForCard(type: CardTypeDetail, clearAmount: () => void) {
  const client = useQueryClient();
  const reload = useReloadCards();
  const { close } = usePage();
  const { isBusy, run } = useBusy();
  const [reviewOrderNo, setReviewOrderNo] = useState<string | null>(null);
  const cards = useUserCards();

  async function pay({ request, body, topUp }: ConfirmedApplication) {
    // The new card is recognised as the one that wasn't in the list before.
    const previousCards = cards.data;
    if (!previousCards) {
      void cards.refetch();
      return showToast(l10nTranslate('assets_retryError'));
    }
    const isStillHere = createStillHereCheck();
    const lookUp = cardApplicationLookUp({
      cardTypeId: type.cardTypeId,
      others: previousCards.map(({ id }) => id),
      shown: { name: type.cardName, topUp: topUp.toFixed() },
    });
    async function showPlaced(
      outcome: PlacedOutcome<OpenCardResult>,
      { showMessageWithTitle }: OutcomeReporter,
    ) {
      // Undefined if the request has failed.
      const orderNo = await findReviewOrderNo(type, outcome).catch(() => undefined);
      if (!isStillHere()) {
        showMessageWithTitle(l10nTranslate('assets_openCardApplySuccess'), 'success');
        close();
      } else if (orderNo === undefined) openCardsPage();
      else if (orderNo === null) await showApplicationSuccess();
      else setReviewOrderNo(orderNo);
    }
    // Resolves once the user has seen the result. The form is locked until then.
    let resultSeen: Promise<void> | undefined;
    const outcome = await sendAndShowOutcome(
      {
        key: APPLICATION_KEY,
        path: `${CARD_API}/${request}`,
        body,
        read: readOpenCardResult,
        lookUp,
        verification: verifyForAction('card'),
      },
      {
        // If the terms of the card or the state of the holder have changed, another verification
        // code can't help.
        isFinal: () =>
          client.fetchQuery({ ...cardTypeQuery(type.id), staleTime: 0 }).then(
            (latest) => !isSameOffer(latest, type),
            () => false,
          ),
        onPlaced(placed, reporter) {
          resultSeen = showPlaced(placed, reporter);
          return resultSeen;
        },
        onRefused: ({ message }, { addTitle }) =>
          showApplicationFailure(addTitle(message) ?? '', { isStillHere: isStillHere() }),
      },
    );
    if (!outcome) return;
    void reload();
    // Clear the amount if it was paid, or may have been, so that the user doesn't pay it twice.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') clearAmount();
    await resultSeen;
  }

  return {
    pay: (application: ConfirmedApplication) => void run(() => pay(application)),
    isBusy: useIsSending(APPLICATION_KEY) || isBusy,
    reviewOrderNo,
    /** Returns to the form, after reloading the state of the holder. */
    async endReview() {
      await client.invalidateQueries(cardTypeQuery(type.id));
      setReviewOrderNo(null);
    },
  };
}
