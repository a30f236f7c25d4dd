import { record, textOrEmpty } from '@/lib/read';
import { mobileSiteBase, type PageExtra } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { originOf } from '@/platform/webPage';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { sendAndTell } from '@/views/sending';
import {
  type BuyCryptoPaymentDetail,
  type BuyCryptoService,
  PLACE_ORDER,
  type Purchase,
} from '../queries';
import { findOrder } from './order.lookUp';

const read = record({ orderNo: textOrEmpty, payUrl: textOrEmpty });

/** As the exchange numbers it: coins that come from a provider. */
const FROM_PROVIDER = 2;

/** Answers the page on which the order is paid, or null. Until then nothing has been taken. */
export async function placeOrder(
  { amount, payment, coin }: Purchase,
  { cryptoPrice }: BuyCryptoPaymentDetail,
  { name }: BuyCryptoService,
): Promise<PageExtra<'/buyCryptoPayScreen'> | null> {
  const isAware = await confirm({
    title: l10nTranslate('buying_reminder'),
    message: l10nTranslate('assets_payment1', { service: name }),
  });
  if (!isAware) return null;
  const returnAddress = `${mobileSiteBase(currentConfig().environment)}credit-card`;
  const { uid } = currentSession();
  const outcome = await sendAndTell(
    {
      key: 'orderForMoney',
      path: PLACE_ORDER,
      body: {
        side: 'BUY',
        cryptoCurrency: coin.crypto,
        network: coin.network,
        fiatCurrency: payment.currency,
        amount,
        depositType: FROM_PROVIDER,
        price: cryptoPrice,
        payWayCode: payment.pay_way_code,
        redirectUrl: returnAddress,
      },
      read,
      find: findOrder({ amount, currency: payment.currency, coin: coin.crypto }),
    },
    {
      // What follows is the payment, if the answer says where.
      onPlaced: ({ data }, { say }) =>
        originOf(data?.payUrl ?? '') || say(l10nTranslate('assets_retryError')),
      refused: l10nTranslate('assets_retryError'),
    },
  );
  if (outcome?.kind !== 'placed' || !uid) return null;
  const url = outcome.data?.payUrl ?? '';
  return originOf(url) ? { url, endsAt: returnAddress, uid } : null;
}
