import { lookUp } from '@/data/sending';
import { moneyText } from '@/lib/buying';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

interface Wanted {
  readonly amount: string;
  readonly currency: string;
  readonly coin: string;
}

export const orderTitle = ({ amount, currency, coin }: Wanted) =>
  l10nTranslate('buying_order', { money: `${moneyText(amount)} ${currency}`, coin });

/** Only the answer says where to pay: an order without it is never paid, and lapses by itself. */
export const findOrder = lookUp('orderForMoney', {
  title: orderTitle,
  find: null,
  unknown: () => l10nTranslate('buying_orderUnknown'),
  openRecords: () => push('/buyCryptoOrderList'),
});
