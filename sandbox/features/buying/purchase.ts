import { calculateQuote, findPurchaseProblem, type PaymentMethodLimits } from '@/lib/buying';
import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { Call } from '../../http/route';
import { pricesAt } from '../../ledger/prices';
import { currencyNamed } from '../markets/spotInfo';
import { canBuyCoin, findOffer, findPaymentMethod, type Offer, type PaymentMethod } from './offers';

/** Coin, payment method and amount that the user has chosen. */
export interface Purchase {
  readonly method: PaymentMethod;
  readonly offer: Offer;
  readonly amount: Decimal;
}

const PROVIDER_FEE_RATE = '0.035';
/** The final price on the provider's page differs from the exchange's preview. */
const MARKUP = { preview: '1.001', final: '1.002' } as const;

const toCurrency = (dollars: Decimal | number | string, { currency }: PaymentMethod) =>
  new Decimal(dollars).times(currencyNamed(currency).perDollar);

const roundToCurrency = (amount: Decimal, { currency }: PaymentMethod) =>
  amount.toDecimalPlaces(currencyNamed(currency).decimals);

const limitText = (dollars: number, method: PaymentMethod) =>
  toCurrency(dollars, method).toSignificantDigits(2).toString();

/** Returns the limits of the payment methods for a coin. Leaves out methods that can't buy it. */
export const paymentMethodLimits = (
  methods: readonly PaymentMethod[],
  offer: Offer,
): readonly PaymentMethodLimits[] =>
  methods
    .filter((method) => canBuyCoin(method, offer))
    .map((method) => ({
      payWayCode: method.code,
      minPurchaseAmount: limitText(offer.min, method),
      maxPurchaseAmount: limitText(method.max, method),
    }));

/** Returns the current price of the coin, the fees, and the quantity that the user receives. */
export function quotePurchase(
  exchange: Exchange,
  { method, offer, amount }: Purchase,
  markup: keyof typeof MARKUP,
) {
  const dollars = pricesAt(exchange, exchange.now())(offer.coin);
  const price = toCurrency(dollars, method).times(MARKUP[markup]).toSignificantDigits(8);
  return quoteAtPrice({ method, offer, amount }, price);
}

/** Returns the fees and the quantity at a given price. */
export function quoteAtPrice({ method, offer, amount }: Purchase, price: Decimal) {
  const providerFee = roundToCurrency(amount.times(PROVIDER_FEE_RATE), method);
  const networkFee = roundToCurrency(toCurrency(offer.networkFee, method), method);
  return {
    price,
    providerFee,
    networkFee,
    ...calculateQuote({ amount, providerFee, networkFee, price }, offer.decimals),
  };
}

interface FieldNames {
  readonly coin: string;
  readonly currency: string;
}

export function readOffer({ exchange, body }: Call, coin: string): Offer {
  if (exchange.conditions.isProviderClosed) throw refusals.providerClosed();
  const offer = findOffer(textField(body, coin), textField(body, 'network'));
  if (!offer) throw refusals.notBuyable();
  if (body.side !== 'BUY') throw badParameter('side');
  return offer;
}

/** Reads and validates the request for a quote or an order. Their field names differ. */
export function readPurchase(call: Call, names: FieldNames): Purchase {
  const { body } = call;
  const offer = readOffer(call, names.coin);
  const method = findPaymentMethod(textField(body, names.currency), textField(body, 'payWayCode'));
  const [limits] = method ? paymentMethodLimits([method], offer) : [];
  if (!method || !limits) throw refusals.notBuyable();
  const amount = decimalField(body, 'amount');
  const { minPurchaseAmount: min, maxPurchaseAmount: max } = limits;
  if (!min || !max || findPurchaseProblem(amount, method.currency, { min, max })) {
    throw refusals.outsidePurchaseLimits(`${min} - ${max} ${method.currency}`);
  }
  return { method, offer, amount };
}
