import { defineLookUp } from '@/data/sending';
import { moneyText } from '@/lib/buying';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';

interface OrderDetails {
  readonly amount: string;
  readonly currency: string;
  readonly coin: string;
}

export const orderTitle = ({ amount, currency, coin }: OrderDetails) =>
  l10nTranslate('buying_order', { money: `${moneyText(amount)} ${currency}`, coin });

/**
 * No records are searched: only the response contains the payment page. Without it the order can't
 * be paid, and expires.
 */
export const buyCryptoLookUp = defineLookUp('orderForMoney', {
  title: orderTitle,
  find: null,
  unknownText: () => l10nTranslate('buying_orderUnknown'),
  openRecords: () => push('/buyCryptoOrderList'),
});
