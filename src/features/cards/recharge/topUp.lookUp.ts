import { lookUp } from '@/data/sending';
import { SECOND } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { usualFilter } from '../records/filter';
import { fetchTopUps } from '../records/topUps';

interface SentTopUp {
  readonly cardNo: string;
  readonly amount: string;
}

/** The card's own records tell whether a top-up has begun. */
export const findTopUp = lookUp('cardTopUp', {
  title: ({ amount }: SentTopUp) => l10nTranslate('sending_cardTopUp', { amount }),
  placed: () => l10nTranslate('assets_rechargeSuccessContent'),
  openRecords: ({ cardNo }) => push('/zIzavRechargeRecordsListScreen', { cardNo }),
  async find({ cardNo, amount }, since) {
    // Records may tell whole seconds.
    const start = since - SECOND;
    const topUps = await fetchTopUps(cardNo, { ...usualFilter(), start: new Date(start) });
    return topUps
      .filter((one) => (one.rechargeTime ?? 0) >= start)
      .filter((one) => toDecimalOrZero(one.rechargeAmount).eq(amount))
      .map(({ merchantOrderNo, id }) => merchantOrderNo || id);
  },
});
