import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { CARD_API } from '@/data/cards';
import { passesCheckOrNotify } from '@/data/sending';
import { HOLDER_STATUS } from '@/lib/cards';
import { optional } from '@/lib/read';
import { fetchLatest } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { showResult } from '../../showResult';
import { cardHolderLookUp } from '../application.lookUp';
import { type CardTypeDetail, readCardHolderInfo } from '../CardTypeDetail';
import { findHolderDifferences, holderBody } from '../holderForm';
import { cardTypeQuery, occupationsQuery } from '../queries';
import { describeHolderMismatch } from './describeHolderMismatch';
import { deleteHolderDraft } from './holderDraft';
import type { HolderForm } from './useHolderForm';

/**
 * Shows the result of the holder's review, and which data the exchange has stored if it isn't what
 * the user has typed. Returns whether the user continues to the payment.
 */
async function showReview(
  client: QueryClient,
  type: CardTypeDetail,
  form: Pick<HolderForm, 'typedFields' | 'isPersonal'>,
): Promise<boolean> {
  const { holderCardVo, cardBin } = type;
  const mismatch = describeHolderMismatch(
    type,
    form,
    client.getQueryData(occupationsQuery.queryKey),
  );
  const savedBefore = mismatch && `${l10nTranslate('cards_holderSavedBefore')}\n\n${mismatch}`;
  switch (holderCardVo?.status) {
    case HOLDER_STATUS.approved:
      return showResult({
        isSuccess: true,
        title: l10nTranslate('assets_createHolderSuccess'),
        text: savedBefore || l10nTranslate('assets_createHolderSuccessTips', { bin: cardBin }),
        button: l10nTranslate('assets_goToTopUp'),
      });
    case HOLDER_STATUS.rejected:
      await showResult({
        isSuccess: false,
        title: l10nTranslate('assets_createHolderFailed'),
        text: l10nTranslate('assets_createHolderFailedTips'),
      });
      return false;
    case HOLDER_STATUS.waiting:
    case HOLDER_STATUS.underReview:
      if (savedBefore) {
        const title = l10nTranslate('assets_holderInfoUnderReview');
        await showResult({ isSuccess: true, title, text: savedBefore });
      } else showToast(l10nTranslate('assets_holderInfoUnderReview'), 'info');
  }
  return false;
}

/** Text key of the short message for users who have left the form. */
function reviewTitle(type: CardTypeDetail): string {
  if (isRejected(type)) return 'assets_createHolderFailed';
  const isApproved = type.holderCardVo?.status === HOLDER_STATUS.approved;
  return isApproved ? 'assets_createHolderSuccess' : 'assets_holderInfoUnderReview';
}

const isRejected = ({ holderCardVo }: CardTypeDetail) =>
  holderCardVo?.status === HOLDER_STATUS.rejected;

/**
 * Returns a function that submits the holder's data. Calls `onApproved` if the holder is approved
 * and the user continues to the payment.
 */
export function useSaveHolder(form: HolderForm, onApproved: () => void) {
  const { type, fields, typedFields, isPersonal } = form;
  const client = useQueryClient();
  const query = cardTypeQuery(type.id);
  const { run } = useBusy();
  const orderNumberOf = ({ holderCardVo }: CardTypeDetail) => holderCardVo?.merchantOrderNo ?? '';

  /** While the request is in flight, the user can go back a step and change the data. */
  const latest = useLatest(form);

  async function save({ previousType = type, isTap = true } = {}): Promise<void> {
    const isStillHere = createStillHereCheck();
    let saved: CardTypeDetail | null = null;
    /**
     * The response to an earlier request may have been lost. If the exchange has stored the holder
     * since, don't submit them again. Returns "" then, because `showReview` shows the result.
     */
    async function findProblem() {
      const currentType = await fetchLatest(client, query).catch(() => null);
      if (!currentType) return l10nTranslate('assets_retryError');
      if (orderNumberOf(currentType) === orderNumberOf(previousType)) return null;
      saved = currentType;
      return '';
    }
    let reviewedType: Promise<CardTypeDetail | null> | undefined;
    const outcome = await sendAndShowOutcome(
      {
        key: 'cardHolder',
        path: `${CARD_API}/saveHolderInfo`,
        body: holderBody(previousType, fields, isPersonal),
        read: optional(readCardHolderInfo),
        lookUp: cardHolderLookUp({ type: type.id, lastOrder: orderNumberOf(previousType) }),
        checkBeforeSending: () => passesCheckOrNotify(findProblem()),
        hasSlowCheck: true,
        isTap,
      },
      {
        async onPlaced({ data }, { showMessageWithTitle }) {
          // The form deletes the draft too, but the user may have closed the form.
          deleteHolderDraft(type.id);
          const updatedType = data && { ...type, holderCardVo: data };
          if (updatedType) client.setQueryData(query.queryKey, updatedType);
          reviewedType = updatedType
            ? Promise.resolve(updatedType)
            : client.fetchQuery({ ...query, staleTime: 0 }).catch(() => null);
          const loadedType = await reviewedType;
          // Users who are still on the page see the result of the review below.
          if (!isStillHere())
            showMessageWithTitle(
              l10nTranslate(loadedType ? reviewTitle(loadedType) : 'sending_done'),
              'info',
            );
        },
      },
    );
    if (outcome?.kind === 'unknown') void client.invalidateQueries(query);
    if (outcome?.kind === 'placed') {
      saved = (await reviewedType) ?? null;
      if (!saved && isStillHere()) showToast(l10nTranslate('assets_retryError'));
    }
    // The exchange has rejected the data of an earlier request, but the user has corrected it
    // since. Submit the corrected data.
    else if (
      saved &&
      isRejected(saved) &&
      findHolderDifferences(saved, typedFields, isPersonal).length > 0 &&
      isStillHere()
    ) {
      return save({ previousType: saved, isTap: false });
    }
    if (saved && isStillHere() && (await showReview(client, saved, latest.current))) onApproved();
  }
  return () => void run(() => save());
}
