import { record, textOrEmpty } from '@/lib/read';
import { mobileSiteBase, type PageExtra } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { originOf } from '@/platform/webPage';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { sendAndShowOutcome } from '@/views/sending';
import {
  type BuyCryptoPaymentDetail,
  type BuyCryptoService,
  PLACE_ORDER_PATH,
  type Purchase,
} from '../queries';
import { buyCryptoLookUp } from './order.lookUp';

const readPlacedOrder = record({ orderNo: textOrEmpty, payUrl: textOrEmpty });

/** `depositType` of coins that are bought from a provider. */
const FROM_PROVIDER = 2;

/**
 * Places an order after the user has confirmed it. Returns the arguments of the payment page, or
 * null if there is nothing to pay. Nothing is charged before that page.
 */
export async function placeOrder(
  { amount, payment, coin }: Purchase,
  { cryptoPrice }: BuyCryptoPaymentDetail,
  { name }: BuyCryptoService,
): Promise<PageExtra<'/buyCryptoPayScreen'> | null> {
  const isConfirmed = await confirm({
    title: l10nTranslate('buying_reminder'),
    message: l10nTranslate('assets_payment1', { service: name }),
  });
  if (!isConfirmed) return null;
  const returnUrl = `${mobileSiteBase(currentConfig().environment)}credit-card`;
  const { uid } = currentSession();
  const outcome = await sendAndShowOutcome(
    {
      key: 'orderForMoney',
      path: PLACE_ORDER_PATH,
      body: {
        side: 'BUY',
        cryptoCurrency: coin.crypto,
        network: coin.network,
        fiatCurrency: payment.currency,
        amount,
        depositType: FROM_PROVIDER,
        price: cryptoPrice,
        payWayCode: payment.pay_way_code,
        redirectUrl: returnUrl,
      },
      read: readPlacedOrder,
      lookUp: buyCryptoLookUp({ amount, currency: payment.currency, coin: coin.crypto }),
    },
    {
      // The payment page opens next, so show a message only if the response has no valid URL for
      // it.
      onPlaced: ({ data }, { showMessage }) =>
        originOf(data?.payUrl ?? '') || showMessage(l10nTranslate('assets_retryError')),
      refused: l10nTranslate('assets_retryError'),
    },
  );
  if (outcome?.kind !== 'placed' || !uid) return null;
  const url = outcome.data?.payUrl ?? '';
  return originOf(url) ? { url, endsAt: returnUrl, uid } : null;
}
