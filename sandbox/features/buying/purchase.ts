import { amountFault, quoteOf, type WayLimits } from '@/lib/buying';
import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { Call } from '../../http/route';
import { pricesAt } from '../../ledger/prices';
import { currencyNamed } from '../markets/spotInfo';
import { buys, findOffer, findWay, type Offer, type Way } from './offer';

/** What a user wants to buy, and how he pays. */
export interface Purchase {
  readonly way: Way;
  readonly offer: Offer;
  readonly amount: Decimal;
}

const OWN_FEE = '0.035';
/** The price on the provider's own page is another one than the exchange has shown. */
const MARKUP = { preview: '1.001', final: '1.002' } as const;

const inMoney = (dollars: Decimal | number | string, { currency }: Way) =>
  new Decimal(dollars).times(currencyNamed(currency).perDollar);

const inChange = (amount: Decimal, { currency }: Way) =>
  amount.toDecimalPlaces(currencyNamed(currency).decimals);

const limit = (dollars: number, way: Way) =>
  inMoney(dollars, way).toSignificantDigits(2).toString();

/** What the ways to pay in a currency take for a coin; those that don't buy it aren't told. */
export const limitsOfWays = (ways: readonly Way[], offer: Offer): readonly WayLimits[] =>
  ways
    .filter((way) => buys(way, offer))
    .map((way) => ({
      payWayCode: way.code,
      minPurchaseAmount: limit(offer.least, way),
      maxPurchaseAmount: limit(way.most, way),
    }));

/** The price of one coin at this moment, and what the fees leave for it. */
export function priced(
  exchange: Exchange,
  { way, offer, amount }: Purchase,
  markup: keyof typeof MARKUP,
) {
  const dollars = pricesAt(exchange, exchange.now())(offer.coin);
  const price = inMoney(dollars, way).times(MARKUP[markup]).toSignificantDigits(8);
  return withFees({ way, offer, amount }, price);
}

/** The same at a price that is known already. */
export function withFees({ way, offer, amount }: Purchase, price: Decimal) {
  const ownFee = inChange(amount.times(OWN_FEE), way);
  const networkFee = inChange(inMoney(offer.networkFee, way), way);
  return {
    price,
    ownFee,
    networkFee,
    ...quoteOf({ amount, ownFee, networkFee, price }, offer.decimals),
  };
}

interface FieldNames {
  readonly coin: string;
  readonly currency: string;
}

export function readOffer({ exchange, body }: Call, coin: string): Offer {
  if (exchange.conditions.closedProvider) throw refusals.providerClosed();
  const offer = findOffer(textField(body, coin), textField(body, 'network'));
  if (!offer) throw refusals.notBuyable();
  if (body.side !== 'BUY') throw badParameter('side');
  return offer;
}

/** The quote and the order name the same in different words. Both are checked. */
export function readPurchase(call: Call, names: FieldNames): Purchase {
  const { body } = call;
  const offer = readOffer(call, names.coin);
  const way = findWay(textField(body, names.currency), textField(body, 'payWayCode'));
  const [limits] = way ? limitsOfWays([way], offer) : [];
  if (!way || !limits) throw refusals.notBuyable();
  const amount = decimalField(body, 'amount');
  const { minPurchaseAmount: least, maxPurchaseAmount: most } = limits;
  if (!least || !most || amountFault(amount, way.currency, { least, most })) {
    throw refusals.outsidePurchaseLimits(`${least} - ${most} ${way.currency}`);
  }
  return { way, offer, amount };
}
