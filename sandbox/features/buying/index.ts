/*
 * Puts together the routes and scenarios for buying coins with fiat money. The lists of coins and
 * payment methods come from fixed tables, while limits and quotes are worked out from the request.
 * A quote stores no order; placing, listing and paying are handled by the imported order and
 * provider page modules. Some answers are wrapped in the provider's envelope, so clients find
 * their data one level deeper there.
 */
import { inLanguage } from '../../http/inLanguage';
import { textField } from '../../http/readBody';
import { type Call, forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { coinIconUrl } from '../markets/coinIcons';
import { findCoin } from '../networks/findOpenNetworks';
import { OFFERS, PAYMENT_METHODS, PROVIDER } from './offers';
import { listCompletedOrders, listUnfinishedOrders, placeOrder } from './orderRequests';
import { providerPageRoutes } from './providerPage';
import { paymentMethodLimits, quotePurchase, readOffer, readPurchase } from './purchase';
import { buyingScenarios } from './scenarios';

const ORDER_PATH = '/spot/api/otc/alchemyPay/order';

/** Wraps data in the provider's own envelope. */
const providerResponse = (data: unknown) => ({
  returnCode: '0000',
  returnMsg: 'SUCCESS',
  success: true,
  data,
});

const listPaymentMethods = (call: Call) =>
  PAYMENT_METHODS.map(({ id, currency, code, name }) => ({
    id,
    currency,
    pay_way_code: code,
    pay_way_name: inLanguage(call, name),
  }));

/**
 * Offers that are closed stay in the list with `buy_enable` 0; an offer that doesn't say is open.
 */
const listCoins = ({ exchange, headers }: Call) =>
  OFFERS.map(({ id, coin, network, min, isOpen = true }) => {
    // An offer may name a coin that the exchange doesn't list; it then appears without an icon.
    // Otherwise the icon's address uses the host that the client called.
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

function getPurchaseLimits(call: Call) {
  const offer = readOffer(call, 'crypto');
  const currency = textField(call.body, 'fiat');
  // An unknown currency matches no method, so there are no methods to work out limits for.
  const methods = PAYMENT_METHODS.filter((method) => method.currency === currency);
  return providerResponse(
    paymentMethodLimits(methods, offer).map((method) => ({ ...method, country: '' })),
  );
}

function getQuote(call: Call) {
  // Quotes and orders name the same fields differently, so `readPurchase` is told which ones hold
  // the coin and the currency.
  const purchase = readPurchase(call, { coin: 'crypto', currency: 'fiat' });
  // This price is a preview: paying works the purchase out again as `final`, and the quantity can
  // differ. The total fee is made up of the other two, as in 3.5 + 1 = 4.5 for 100 USD over TRX.
  const {
    price,
    fee: totalFee,
    providerFee,
    networkFee,
    quantity,
  } = quotePurchase(call.exchange, purchase, 'preview');
  // Amounts are sent as text, which keeps their decimals exact.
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
      exchange.conditions.isProviderClosed ? [] : [PROVIDER],
    ),
    forSignedIn('GET', `${ORDER_PATH}/fiatCurrency`, listPaymentMethods),
    forSignedIn('GET', `${ORDER_PATH}/cryptoCurrency`, listCoins),
    forSignedIn('POST', `${ORDER_PATH}/cryptoFiatMethod`, getPurchaseLimits),
    forSignedIn('POST', `${ORDER_PATH}/quote`, getQuote),
    forSignedIn('POST', `${ORDER_PATH}/placeOrder`, placeOrder),
    forSignedIn('POST', '/spot/api/order/otc/unfinished', listUnfinishedOrders),
    forSignedIn('POST', '/spot/api/order/otc/complete', listCompletedOrders),
    ...providerPageRoutes,
  ],
  scenarios: buyingScenarios,
};
