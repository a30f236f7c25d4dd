import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { type OrderMarket, priceOf, type SpotOrderForm } from './SpotOrderForm';

/** A market order is sized in one of the coins only. */
export const enteredVolume = (
  { isLimit, quantity, amount }: SpotOrderForm,
  { unit }: OrderMarket,
) => (!isLimit && unit === 'amount' ? amount : quantity);

/** What is entered, in both coins; null while there is no price to convert with. */
export function volumeOf(form: SpotOrderForm, market: OrderMarket) {
  const price = priceOf(form, market);
  if (price.isZero()) return null;
  if (!form.isLimit && market.unit === 'amount') {
    const amount = toDecimalOrZero(form.amount);
    return { amount, quantity: amount.div(price) };
  }
  const quantity = toDecimalOrZero(form.quantity);
  return { amount: quantity.times(price), quantity };
}

/** The slider's place: the share of what is available that the order would take, in per cent. */
export function ratioOf(form: SpotOrderForm, market: OrderMarket): number {
  const { share: taken } = form;
  // Of another balance it is another share.
  if (taken && (taken.of === null || taken.of === market.available)) return taken.ratio;
  const available = toDecimalOrZero(market.available);
  const volume = volumeOf(form, market);
  if (!volume || available.isZero()) return 0;
  // An amount that was typed is what the user means to spend; the quantity has been cut.
  const isTyped = form.isLimit && form.entered === 'amount';
  const spent = isTyped ? toDecimalOrZero(form.amount) : volume.amount;
  const share = (form.isBuy ? spent : volume.quantity).div(available).times(100);
  return Math.min(100, Math.round(share.toNumber()));
}

/** Paid in what is received: the base coin to buy, the quote coin to sell. Null when it isn't known. */
export function estimatedFee(
  form: SpotOrderForm,
  market: OrderMarket,
  rate: string | null,
): string | null {
  if (toDecimalOrZero(enteredVolume(form, market)).isZero()) return '0';
  const volume = volumeOf(form, market);
  if (!volume || !rate) return null;
  return (form.isBuy ? volume.quantity : volume.amount).times(rate).toString();
}

/** The most that can be bought, in the base coin, or got by selling, in the quote coin. */
export function mostTradable(form: SpotOrderForm, market: OrderMarket): string | null {
  const price = priceOf(form, market);
  if (price.isZero() || market.available === null) return null;
  const available = toDecimalOrZero(market.available);
  return form.isBuy
    ? available.div(price).toFixed(market.quantityPrecision, Decimal.ROUND_DOWN)
    : available.times(price).toFixed(market.amountPrecision, Decimal.ROUND_DOWN);
}
