import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { type OrderMarketData, priceOf, type SpotOrderForm } from './SpotOrderForm';

/**
 * Returns the number that sizes the order: the quantity, or the amount for market orders that are
 * sized in the quote coin.
 */
export const enteredVolume = (
  { isLimit, quantity, amount }: SpotOrderForm,
  { unit }: OrderMarketData,
) => (!isLimit && unit === 'amount' ? amount : quantity);

/** Returns the size of the order in both coins, or null if there is no price to convert it. */
export function volumeOf(form: SpotOrderForm, market: OrderMarketData) {
  const price = priceOf(form, market);
  if (price.isZero()) return null;
  if (!form.isLimit && market.unit === 'amount') {
    const amount = toDecimalOrZero(form.amount);
    return { amount, quantity: amount.div(price) };
  }
  const quantity = toDecimalOrZero(form.quantity);
  return { amount: quantity.times(price), quantity };
}

/**
 * Returns the position of the slider: the share of the available balance that the order would
 * spend, in per cent.
 */
export function balancePercentOf(form: SpotOrderForm, market: OrderMarketData): number {
  const { share: sliderShare } = form;
  // The slider stays where the user has put it, until the balance changes. The order is then a
  // different share of the balance.
  if (sliderShare && (sliderShare.available === null || sliderShare.available === market.available))
    return sliderShare.percent;
  const available = toDecimalOrZero(market.available);
  const volume = volumeOf(form, market);
  if (!volume || available.isZero()) return 0;
  // Uses a typed amount as it is. The quantity was rounded down, so its value can be lower.
  const isTyped = form.isLimit && form.entered === 'amount';
  const spent = isTyped ? toDecimalOrZero(form.amount) : volume.amount;
  const share = (form.isBuy ? spent : volume.quantity).div(available).times(100);
  return Math.min(100, Math.round(share.toNumber()));
}

/**
 * Returns the fee, or null if unknown. It is paid in the received coin: the base coin when buying,
 * the quote coin when selling.
 */
export function estimateFee(
  form: SpotOrderForm,
  market: OrderMarketData,
  rate: string | null,
): string | null {
  if (toDecimalOrZero(enteredVolume(form, market)).isZero()) return '0';
  const volume = volumeOf(form, market);
  if (!volume || !rate) return null;
  return (form.isBuy ? volume.quantity : volume.amount).times(rate).toString();
}

/**
 * Returns the maximum that the user can buy, in the base coin, or receive for selling everything,
 * in the quote coin.
 */
export function maxTradable(form: SpotOrderForm, market: OrderMarketData): string | null {
  const price = priceOf(form, market);
  if (price.isZero() || market.available === null) return null;
  const available = toDecimalOrZero(market.available);
  return form.isBuy
    ? available.div(price).toFixed(market.quantityPrecision, Decimal.ROUND_DOWN)
    : available.times(price).toFixed(market.amountPrecision, Decimal.ROUND_DOWN);
}
