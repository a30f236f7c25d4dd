import { lookUp, titleWith } from '@/data/sending';
import { TOP_UP_STATE } from '@/lib/cards';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { TOP_UP_LOOKS } from './recordTexts';
import { fetchTopUps } from './topUps';

interface TakenBack {
  readonly cardNo: string;
  readonly order: string;
  /** How much, as it is written. */
  readonly shown?: string;
}

/** Once a top-up has been decided otherwise, taking it back has come too late. */
export const findTakenBackTopUp = lookUp('takenBackTopUp', {
  title: ({ shown }: TakenBack) => titleWith(l10nTranslate('sending_cardTopUpBack'), shown),
  openRecords: ({ cardNo }) => push('/zIzavRechargeRecordsListScreen', { cardNo }),
  async find({ cardNo, order }) {
    const topUps = await fetchTopUps(cardNo, null);
    const state = topUps.find(({ merchantOrderNo }) => merchantOrderNo === order)?.status;
    if (!state || state === TOP_UP_STATE.underReview) return false;
    return state === TOP_UP_STATE.takenBack || { instead: l10nTranslate(TOP_UP_LOOKS[state].text) };
  },
});
