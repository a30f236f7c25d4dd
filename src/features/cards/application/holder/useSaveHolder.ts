import { useQueryClient } from '@tanstack/react-query';
import { CARD_API } from '@/data/cards';
import { TOO_LATE_MS } from '@/data/sending';
import { HOLDER_STATUS } from '@/lib/cards';
import { optional } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { askLatest } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { showResult } from '../../showResult';
import { findSavedHolder } from '../application.lookUp';
import { type CardTypeDetail, readCardHolderInfo } from '../CardTypeDetail';
import { holderBody } from '../holderForm';
import { cardTypeQuery } from '../queries';
import type { HolderForm } from './useHolderForm';

/** Says how the review of a holder stands. Answers whether the user goes on to the payment. */
async function tellReview({ holderCardVo, cardBin }: CardTypeDetail): Promise<boolean> {
  switch (holderCardVo?.status) {
    case HOLDER_STATUS.approved:
      return showResult({
        isGood: true,
        title: l10nTranslate('assets_createHolderSuccess'),
        text: l10nTranslate('assets_createHolderSuccessTips', { bin: cardBin }),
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
      showToast(l10nTranslate('assets_holderInfoUnderReview'), 'info');
  }
  return false;
}

/** Sends in who gets the card, and calls `onApproved` when that has passed. */
export function useSaveHolder({ type, fields }: HolderForm, onApproved: () => void) {
  const client = useQueryClient();
  const query = cardTypeQuery(type.id);
  const { run } = useBusy();
  const sayRetry = () => {
    showToast(l10nTranslate('assets_retryError'));
    return null;
  };
  const orderOf = ({ holderCardVo }: CardTypeDetail) => holderCardVo?.merchantOrderNo ?? '';

  async function save() {
    let saved: CardTypeDetail | null = null;
    /** An earlier answer may have been lost: the holder who is there already isn't made once more. */
    async function isStillToDo() {
      const latest = await withinTime(askLatest(client, query), TOO_LATE_MS).catch(sayRetry);
      if (latest && orderOf(latest) !== orderOf(type)) saved = latest;
      return latest !== null && saved === null;
    }
    const outcome = await sendAndTell(
      {
        key: 'cardHolder',
        path: `${CARD_API}/saveHolderInfo`,
        body: holderBody(type, fields),
        read: optional(readCardHolderInfo),
        find: findSavedHolder({ type: type.id, lastOrder: orderOf(type) }),
        mayLeave: isStillToDo,
      },
      { covers: true },
    );
    if (outcome?.kind === 'unknown') void client.invalidateQueries(query);
    if (outcome?.kind === 'placed') {
      const { data } = outcome;
      if (data) client.setQueryData(query.queryKey, { ...type, holderCardVo: data });
      saved = data
        ? { ...type, holderCardVo: data }
        : await whileLoading(client.fetchQuery({ ...query, staleTime: 0 })).catch(sayRetry);
    }
    if (saved && (await tellReview(saved))) onApproved();
  }
  return () => void run(save);
}
