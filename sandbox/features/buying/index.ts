import { inLanguage } from '../../http/inLanguage';
import { textField } from '../../http/readBody';
import { type Call, forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { coinIconUrl } from '../markets/coinIcons';
import { findCoin } from '../networks/findOpenNetworks';
import { OFFERS, PAYMENT_METHODS, PROVIDER } from './offers';
import { completeOrders, placeOrder, unfinishedOrders } from './orderRequests';
import { providerPageRoutes } from './providerPage';
import { paymentMethodLimits, quotePurchase, readOffer, readPurchase } from './purchase';
import { buyingScenarios } from './scenarios';

const SHOP = '/spot/api/otc/alchemyPay/order';

/** Wraps data in the provider's own envelope. */
const providerResponse = (data: unknown) => ({
  returnCode: '0000',
  returnMsg: 'SUCCESS',
  success: true,
  data,
});

const currencies = (call: Call) =>
  PAYMENT_METHODS.map(({ id, currency, code, name }) => ({
    id,
    currency,
    pay_way_code: code,
    pay_way_name: inLanguage(call, name),
  }));

const coins = ({ exchange, headers }: Call) =>
  OFFERS.map(({ id, coin, network, min, isOpen = true }) => {
    const listedCoin = findCoin(exchange, coin);
    return {
      id,
      crypto: coin,
      network,
      icon: listedCoin ? coinIconUrl(String(headers.host), listedCoin) : '',
      buy_enable: isOpen ? 1 : 0,
      sell_enable: 0,
      min_purchase_amount: min,
      max_purchase_amount: 20_000,
    };
  });

function limits(call: Call) {
  const offer = readOffer(call, 'crypto');
  const currency = textField(call.body, 'fiat');
  const methods = PAYMENT_METHODS.filter((way) => way.currency === currency);
  return providerResponse(
    paymentMethodLimits(methods, offer).map((way) => ({ ...way, country: '' })),
  );
}

function quote(call: Call) {
  const purchase = readPurchase(call, { coin: 'crypto', currency: 'fiat' });
  const {
    price,
    fee: totalFee,
    providerFee,
    networkFee,
    quantity,
  } = quotePurchase(call.exchange, purchase, 'preview');
  return providerResponse({
    crypto: purchase.offer.coin,
    fiat: purchase.method.currency,
    payWayCode: purchase.method.code,
    cryptoPrice: price.toString(),
    cryptoQuantity: quantity.toString(),
    rampFee: totalFee.toString(),
    rawRampFee: providerFee.toString(),
    networkFee: networkFee.toString(),
  });
}

/** Purchases of coins with fiat money, through a provider outside the exchange. */
export const buying: SandboxFeature = {
  routes: [
    forSignedIn('GET', '/spot/api/thirdparty/payment/v2/config', ({ exchange }) =>
      exchange.conditions.closedProvider ? [] : [PROVIDER],
    ),
    forSignedIn('GET', `${SHOP}/fiatCurrency`, currencies),
    forSignedIn('GET', `${SHOP}/cryptoCurrency`, coins),
    forSignedIn('POST', `${SHOP}/cryptoFiatMethod`, limits),
    forSignedIn('POST', `${SHOP}/quote`, quote),
    forSignedIn('POST', `${SHOP}/placeOrder`, placeOrder),
    forSignedIn('POST', '/spot/api/order/otc/unfinished', unfinishedOrders),
    forSignedIn('POST', '/spot/api/order/otc/complete', completeOrders),
    ...providerPageRoutes,
  ],
  scenarios: buyingScenarios,
};
