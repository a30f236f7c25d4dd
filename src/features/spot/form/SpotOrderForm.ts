import type { MarketSymbol } from '@/data/markets';
import { Decimal, divideDecimals, toDecimalOrZero } from '@/lib/decimal';

/** One form for both sides, or one for each side. */
export type SpotFormKind = 'vertical' | 'buy' | 'sell';

/** What a market order is sized in: the quote coin or the base coin. */
export type SpotOrderUnit = 'amount' | 'quantity';

/** What the user has entered. Numbers are plain decimal texts, empty when nothing is entered. */
export interface SpotOrderForm {
  readonly isBuy: boolean;
  readonly isLimit: boolean;
  readonly price: string;
  /** In the base coin. */
  readonly quantity: string;
  /** In the quote coin. */
  readonly amount: string;
  /** Where the user has put the slider, in per cent; null once a number has been typed after it. */
  readonly chosenRatio: number | null;
}

/** What the form's numbers depend on. */
export interface OrderMarket {
  readonly pricePrecision: number;
  readonly quantityPrecision: number;
  /** Empty until the first ticker has come. */
  readonly lastPrice: string;
  /** What the user can spend, of the quote coin to buy and of the base coin to sell; null if unknown. */
  readonly available: string | null;
  readonly unit: SpotOrderUnit;
}

type Precisions = Pick<OrderMarket, 'pricePrecision' | 'quantityPrecision'>;

export const precisionsOf = (pair: MarketSymbol<'spot'> | undefined): Precisions => ({
  pricePrecision: pair?.pricePrecision ?? 2,
  quantityPrecision: pair?.record.volume ?? 4,
});

export const emptyForm = (isBuy: boolean): SpotOrderForm => ({
  isBuy,
  isLimit: true,
  price: '',
  quantity: '',
  amount: '',
  chosenRatio: null,
});

/** The price stays. */
export const clearVolume = (form: SpotOrderForm): SpotOrderForm => ({
  ...form,
  quantity: '',
  amount: '',
  chosenRatio: null,
});

/** Never more than the value: what is spent must be there. */
const cut = (value: Decimal, places: number) => value.toFixed(places, Decimal.ROUND_DOWN);

export function typeQuantity(form: SpotOrderForm, quantity: string, precisions: Precisions) {
  if (quantity === '') return clearVolume(form);
  const typed = { ...form, quantity, chosenRatio: null };
  if (!form.isLimit) return { ...typed, amount: '' };
  const price = toDecimalOrZero(form.price);
  if (price.isZero()) return typed;
  const amount = toDecimalOrZero(quantity).times(price);
  return { ...typed, amount: cut(amount, precisions.pricePrecision) };
}

export function typeAmount(form: SpotOrderForm, amount: string, precisions: Precisions) {
  if (amount === '') return clearVolume(form);
  const typed = { ...form, amount, chosenRatio: null };
  if (!form.isLimit) return { ...typed, quantity: '' };
  const price = toDecimalOrZero(form.price);
  if (price.isZero()) return typed;
  const quantity = divideDecimals(toDecimalOrZero(amount), price);
  return { ...typed, quantity: cut(quantity, precisions.quantityPrecision) };
}

/** The quantity stays and the amount follows; only an amount that was entered alone stays itself. */
export function typePrice(form: SpotOrderForm, price: string, precisions: Precisions) {
  const priced = { ...form, price };
  return form.quantity === ''
    ? typeAmount(priced, form.amount, precisions)
    : typeQuantity(priced, form.quantity, precisions);
}

/** Enters this share of what is available, in per cent. */
export function moveRatio(form: SpotOrderForm, chosenRatio: number, market: OrderMarket) {
  const { isBuy, isLimit } = form;
  const { lastPrice, available, pricePrecision, quantityPrecision } = market;
  const moved = { ...form, chosenRatio };
  const price = toDecimalOrZero(isLimit ? form.price : lastPrice);
  if (price.isZero() || available === null) return moved;
  const share = toDecimalOrZero(available).times(chosenRatio).div(100);
  // To buy, the share is an amount and the quantity follows from it; to sell, the other way round.
  const quantity = cut(isBuy ? share.div(price) : share, quantityPrecision);
  const amount = cut(isBuy ? share : price.times(quantity), pricePrecision);
  return { ...moved, amount, quantity };
}
