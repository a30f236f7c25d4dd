import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

interface Wanted {
  readonly amount: string;
  readonly currency: string;
  readonly coin: string;
}

export const orderTitle = ({ amount, currency, coin }: Wanted) =>
  l10nTranslate('buying_order', { money: `${amount} ${currency}`, coin });

/** Only the answer says where to pay: an order without it is never paid, and lapses by itself. */
export const findOrder = lookUp('orderForMoney', {
  title: orderTitle,
  find: null,
  unknown: () => l10nTranslate('buying_orderUnknown'),
  openRecords: () => push('/buyCryptoOrderList'),
});
