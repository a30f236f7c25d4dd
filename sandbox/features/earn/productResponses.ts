/*
 * Describes the earn products to clients: as a list, in detail, as search results and as coins
 * that can be transferred. Products and their state come from the exchange and its clock, while
 * the detail adds what the signed-in user holds. Decimal amounts and rates are sent as text. The
 * image behind the label of hot products is served here too.
 */
import { termOf } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { drawIcon } from '../../http/drawIcon';
import { inLanguage } from '../../http/inLanguage';
import { textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import {
  type Call,
  forSignedIn,
  get,
  RawResponse,
  type Route,
  type SignedInCall,
} from '../../http/route';
import { coinIconUrl } from '../markets/coinIcons';
import { isAutoSubscribed } from './autoSubscription';
import { earnAvailabilityOf, mayEarn } from './consent';
import { amountInPosition, amountInProduct, flexiblePosition } from './positions';
import { productRules } from './productRules';
import { type EarnProduct, findProduct, isFlexible, nameOf, productsOf, stateOf } from './products';

/**
 * Only null means that there is no date. A time of 0 is a valid date here.
 */
const dateText = (time: number | null) => (time === null ? null : new Date(time).toISOString());

/**
 * Returns a URL on the host that the client used for its request, or an empty text if the markets
 * don't know the coin.
 */
export function coinIcon({ exchange, headers }: Call, name: string): string {
  const coin = exchange.markets.coins().find((candidate) => candidate.name === name);
  return coin ? coinIconUrl(String(headers.host), coin) : '';
}

export const typeOf = (product: EarnProduct) => (isFlexible(product) ? 'FLEXIBLE' : 'FIXED');

/**
 * The path must stay the same as that of the image route at the end of `productRoutes`.
 */
const labelOf = ({ headers }: Call, { isHot }: EarnProduct) =>
  isHot ? `http://${headers.host}/static/earn/hot.svg` : '';

/**
 * Contains nothing about the user, so it needs only a `Call`. `status` is worked out at the time
 * of the request and changes as the exchange's clock moves on.
 */
const productRecord = (call: Call, product: EarnProduct) => ({
  id: product.id,
  productName: inLanguage(call, nameOf(product)),
  coin: product.coin,
  interestCoin: product.coin,
  totalAmount: '0',
  annualRate: product.annualRate.toString(),
  lockPeriod: product.lockPeriod,
  productType: typeOf(product),
  interestSettlementMethod: isFlexible(product) ? 'DAILY' : 'AT_MATURITY',
  startTime: dateText(product.opensAt),
  endTime: dateText(product.closesAt),
  status: stateOf(product, call.exchange.now()),
  icon: coinIcon(call, product.coin),
  label: labelOf(call, product),
});

/**
 * Fixed products always give an empty text, because a user can have several positions in one. With
 * fixed positions of 200 and 300, the detail shows an amount of 500 and no ID.
 */
function flexiblePositionId(exchange: Exchange, account: Account, product: EarnProduct): string {
  // This lookup can create the position, if coins were transferred into the earn account and
  // nothing has asked for their position yet.
  const position = isFlexible(product) && flexiblePosition(exchange, account, product.coin);
  // An emptied flexible position is kept and used again, so its existence doesn't show that the
  // user holds anything.
  return position && amountInPosition(exchange, account, position).gt(0) ? position.id : '';
}

function productDetail(call: SignedInCall) {
  const { exchange, account, body } = call;
  const product = findProduct(exchange, textField(body, 'productId'));
  if (!product) throw refusals.notFound();
  // Read once, so that the status and the dates of the response belong to the same moment.
  const now = exchange.now();
  // The term that a subscription made now would get. With a lock period of 7 days, subscribing on
  // Monday at 15:00 UTC gives a start on Tuesday at 00:00 and an end one week later.
  const { start, end } = termOf(now, product.lockPeriod);
  const status = stateOf(product, now);
  // `sortNumber` relies on product IDs being numeric texts. `allowEarlyRedeem` is sent as 1 or 0,
  // unlike the other flags, which are booleans.
  return {
    productId: product.id,
    productName: inLanguage(call, nameOf(product)),
    details: inLanguage(call, productRules(product)),
    coin: product.coin,
    productType: typeOf(product),
    label: labelOf(call, product),
    sortNumber: Number(product.id),
    annualRate: product.annualRate.toString(),
    minPurchaseAmount: product.minAmount.toString(),
    maxPurchaseAmount: product.maxAmount.toString(),
    allowEarlyRedeem: Number(product.canRedeemEarly),
    positionAmount: amountInProduct(exchange, account, product).toString(),
    positionId: flexiblePositionId(exchange, account, product),
    status,
    shelfStatus: 'ON_SHELF',
    rule: {
      subscribeTime: dateText(now),
      expectedInterestStartTime: dateText(start),
      interestPayoutTime: dateText(end),
    },
    subscribable: status === 'SUBSCRIBING',
    autoSubscribe: isFlexible(product) && isAutoSubscribed(exchange, account, product.coin),
  };
}

/** Returns the coins that can be transferred into the earn account, and out of it at any time. */
const transferableCoins = ({ exchange, account }: SignedInCall) => ({
  opened: mayEarn(exchange, account),
  symbols: productsOf(exchange)
    .filter(isFlexible)
    .map(({ coin }) => ({
      symbol: coin,
      value: exchange.ledger.available({ account, wallet: 'earn', coin }).toString(),
    })),
});

/** Returns the products that a search finds by name, by coin or by the word "earn". */
export const searchEarnProducts = (call: Call, matches: (...texts: string[]) => boolean) =>
  !earnAvailabilityOf(call.exchange).isOpen
    ? []
    : productsOf(call.exchange)
        .filter((product) => stateOf(product, call.exchange.now()) !== 'COMPLETED')
        .filter((product) =>
          matches(inLanguage(call, nameOf(product)), nameOf(product).en, 'earn', '理财'),
        )
        .map((product) => ({
          productId: product.id,
          productName: inLanguage(call, nameOf(product)),
          coin: product.coin,
          coinName: product.coin,
          // In percent. All other responses contain a fraction.
          annualRate: product.annualRate.times(100).toString(),
          productTypeLabel: typeOf(product),
          icon: coinIcon(call, product.coin),
        }));

/**
 * `isHot` doesn't select the products of the first route, it only gives them a label. The image
 * route needs no signed-in user.
 */
export const productRoutes: readonly Route[] = [
  forSignedIn('GET', '/api/earn/product/hot', (call) =>
    productsOf(call.exchange).map((product) => productRecord(call, product)),
  ),
  forSignedIn('POST', '/api/earn/product/detail', productDetail),
  forSignedIn('GET', '/api/earn/product/transfer-assets', transferableCoins),
  get('/static/earn/hot.svg', async () => {
    const flame = await drawIcon('Flame', { color: '#f0672b', fill: '#f7a14a', size: 24 });
    // The image is sent as it is, with its own content type.
    return new RawResponse('image/svg+xml', flame);
  }),
];
