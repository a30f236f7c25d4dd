import { defineLookUp, titleWith } from '@/data/sending';
import { TOP_UP_STATE } from '@/lib/cards';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { TOP_UP_STATE_LABELS } from './recordTexts';
import { fetchTopUps } from './topUps';

interface CancelledTopUp {
  readonly cardNo: string;
  readonly order: string;
  /** Formatted amount of the top-up. */
  readonly shown?: string;
}

/**
 * If the top-up has any other state than "under review" or "cancelled", the cancellation came too
 * late.
 */
export const cancelledTopUpLookUp = defineLookUp('takenBackTopUp', {
  title: ({ shown }: CancelledTopUp) => titleWith(l10nTranslate('sending_cardTopUpBack'), shown),
  openRecords: ({ cardNo }) => push('/zIzavRechargeRecordsListScreen', { cardNo }),
  async find({ cardNo, order }) {
    const topUps = await fetchTopUps(cardNo, null);
    const state = topUps.find(({ merchantOrderNo }) => merchantOrderNo === order)?.status;
    if (!state || state === TOP_UP_STATE.underReview) return false;
    return (
      state === TOP_UP_STATE.cancelled || {
        deviationText: l10nTranslate(TOP_UP_STATE_LABELS[state].text),
      }
    );
  },
});
