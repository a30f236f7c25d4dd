import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { CARD_API } from '@/data/cards';
import { isUnopposedOrTell } from '@/data/sending';
import { HOLDER_STATUS } from '@/lib/cards';
import { optional } from '@/lib/read';
import { askLatest } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { showResult } from '../../showResult';
import { findSavedHolder } from '../application.lookUp';
import { type CardTypeDetail, readCardHolderInfo } from '../CardTypeDetail';
import { differencesOf, holderBody } from '../holderForm';
import { cardTypeQuery, occupationsQuery } from '../queries';
import { forgetHolder } from './keptHolder';
import { otherHolder } from './otherHolder';
import type { HolderForm } from './useHolderForm';

/**
 * Says how the review of a holder stands, and who that is if it isn't who was written. Answers whether the
 * user goes on to the payment.
 */
async function tellReview(
  client: QueryClient,
  type: CardTypeDetail,
  form: Pick<HolderForm, 'written' | 'isPersonal'>,
): Promise<boolean> {
  const { holderCardVo, cardBin } = type;
  const other = otherHolder(type, form, client.getQueryData(occupationsQuery.queryKey));
  const savedBefore = other && `${l10nTranslate('cards_holderSavedBefore')}\n\n${other}`;
  switch (holderCardVo?.status) {
    case HOLDER_STATUS.approved:
      return showResult({
        isGood: true,
        title: l10nTranslate('assets_createHolderSuccess'),
        text: savedBefore || l10nTranslate('assets_createHolderSuccessTips', { bin: cardBin }),
        button: l10nTranslate('assets_goToTopUp'),
      });
    case HOLDER_STATUS.rejected:
      await showResult({
        isGood: false,
        title: l10nTranslate('assets_createHolderFailed'),
        text: l10nTranslate('assets_createHolderFailedTips'),
      });
      return false;
    case HOLDER_STATUS.waiting:
    case HOLDER_STATUS.underReview:
      if (savedBefore) {
        const title = l10nTranslate('assets_holderInfoUnderReview');
        await showResult({ isGood: true, title, text: savedBefore });
      } else showToast(l10nTranslate('assets_holderInfoUnderReview'), 'info');
  }
  return false;
}

/** The key of what somebody reads in passing who has left the form. */
function reviewTitle(type: CardTypeDetail): string {
  if (isRefused(type)) return 'assets_createHolderFailed';
  const isApproved = type.holderCardVo?.status === HOLDER_STATUS.approved;
  return isApproved ? 'assets_createHolderSuccess' : 'assets_holderInfoUnderReview';
}

const isRefused = ({ holderCardVo }: CardTypeDetail) =>
  holderCardVo?.status === HOLDER_STATUS.rejected;

/** Sends in who gets the card, and calls `onApproved` when that has passed. */
export function useSaveHolder(form: HolderForm, onApproved: () => void) {
  const { type, fields, written, isPersonal } = form;
  const client = useQueryClient();
  const query = cardTypeQuery(type.id);
  const { run } = useBusy();
  const orderOf = ({ holderCardVo }: CardTypeDetail) => holderCardVo?.merchantOrderNo ?? '';

  /** Who has gone a step back meanwhile can write on. */
  const latest = useLatest(form);

  async function save(known = type, isTap = true): Promise<void> {
    const isHere = watchPlace();
    let saved: CardTypeDetail | null = null;
    /** An earlier answer may have been lost: the holder who is there already isn't made once more. */
    async function findObjection() {
      const present = await askLatest(client, query).catch(() => null);
      if (!present) return l10nTranslate('assets_retryError');
      if (orderOf(present) === orderOf(known)) return null;
      saved = present;
      return '';
    }
    let reviewed: Promise<CardTypeDetail | null> | undefined;
    const outcome = await sendAndTell(
      {
        key: 'cardHolder',
        path: `${CARD_API}/saveHolderInfo`,
        body: holderBody(known, fields, isPersonal),
        read: optional(readCardHolderInfo),
        find: findSavedHolder({ type: type.id, lastOrder: orderOf(known) }),
        mayLeave: () => isUnopposedOrTell(findObjection()),
        decides: true,
        isTap,
      },
      {
        async onPlaced({ data }, { sayByName }) {
          // Also for who has left the form.
          forgetHolder(type.id);
          const now = data && { ...type, holderCardVo: data };
          if (now) client.setQueryData(query.queryKey, now);
          reviewed = now
            ? Promise.resolve(now)
            : client.fetchQuery({ ...query, staleTime: 0 }).catch(() => null);
          const holder = await reviewed;
          // Who is still there is told below, with how the review stands.
          if (!isHere())
            sayByName(l10nTranslate(holder ? reviewTitle(holder) : 'sending_done'), 'info');
        },
      },
    );
    if (outcome?.kind === 'unknown') void client.invalidateQueries(query);
    if (outcome?.kind === 'placed') {
      saved = (await reviewed) ?? null;
      if (!saved && isHere()) showToast(l10nTranslate('assets_retryError'));
    }
    // Of one who was refused, what is written now has yet to be sent.
    else if (
      saved &&
      isRefused(saved) &&
      differencesOf(saved, written, isPersonal).length > 0 &&
      isHere()
    ) {
      return save(saved, false);
    }
    if (saved && isHere() && (await tellReview(client, saved, latest.current))) onApproved();
  }
  return () => void run(() => save());
}
