import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchTopUps } from '../records/topUps';

interface SentTopUp {
  readonly cardNo: string;
  readonly amount: string;
  /** Name of the card. */
  readonly shown?: string;
}

export const cardTopUpLookUp = defineLookUp('cardTopUp', {
  title: ({ amount, shown }: SentTopUp) =>
    titleWith(l10nTranslate('sending_cardTopUp', { amount: formatCoinAmount(amount) }), shown),
  successText: () => l10nTranslate('assets_rechargeSuccessContent'),
  openRecords: ({ cardNo }) => push('/zIzavRechargeRecordsListScreen', { cardNo }),
  async find({ cardNo, amount }, time) {
    const topUps = await fetchTopUps(cardNo, { types: [], states: [], ...time });
    return topUps
      .filter((topUp) => isCreatedWithin(time, topUp.rechargeTime))
      .filter((topUp) => toDecimalOrZero(topUp.rechargeAmount).eq(amount))
      .map(({ merchantOrderNo, id }) => merchantOrderNo || id);
  },
});
