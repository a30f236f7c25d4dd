import { isMadeIn, lookUp, titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchTopUps } from '../records/topUps';

interface SentTopUp {
  readonly cardNo: string;
  readonly amount: string;
  /** The card's name. */
  readonly shown?: string;
}

/** The card's own records tell whether a top-up has begun. */
export const findTopUp = lookUp('cardTopUp', {
  title: ({ amount, shown }: SentTopUp) =>
    titleWith(l10nTranslate('sending_cardTopUp', { amount: formatSum(amount) }), shown),
  placed: () => l10nTranslate('assets_rechargeSuccessContent'),
  openRecords: ({ cardNo }) => push('/zIzavRechargeRecordsListScreen', { cardNo }),
  async find({ cardNo, amount }, time) {
    const topUps = await fetchTopUps(cardNo, { types: [], states: [], ...time });
    return topUps
      .filter((one) => isMadeIn(time, one.rechargeTime))
      .filter((one) => toDecimalOrZero(one.rechargeAmount).eq(amount))
      .map(({ merchantOrderNo, id }) => merchantOrderNo || id);
  },
});
