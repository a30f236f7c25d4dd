import type { MarketSymbol } from '@/data/markets';
import { Decimal, divideDecimals, toDecimalOrZero } from '@/lib/decimal';

/** `bothSides` is one form to buy or sell. `buy` and `sell` are displayed side by side. */
export type SpotFormKind = 'bothSides' | 'buy' | 'sell';

/**
 * Unit in which market orders are sized: `amount` is in the quote coin, `quantity` in the base
 * coin.
 */
export type SpotOrderUnit = 'amount' | 'quantity';

/** Input of an order form. Numbers are plain decimal strings, empty if nothing is entered. */
export interface SpotOrderForm {
  readonly isBuy: boolean;
  readonly isLimit: boolean;
  readonly price: string;
  /**
   * Price that the user has typed, or tapped in the order book. Empty if `price` was filled in
   * automatically, as it may then change.
   */
  readonly typedPrice: string;
  /** In the base coin. */
  readonly quantity: string;
  /** In the quote coin. */
  readonly amount: string;
  /**
   * Which of the two numbers the user has entered. It stays when the price is updated
   * automatically, and the other one is recalculated.
   */
  readonly entered: 'quantity' | 'amount';
  /**
   * Whether the amount was entered before there was a price. If so, the amount also stays while the
   * user types the price.
   */
  readonly keepsAmount: boolean;
  /** Share of the balance chosen with the slider. Null once the user has typed a number instead. */
  readonly share: Share | null;
}

interface Share {
  readonly percent: number;
  /**
   * Available balance when the share was entered. Null while it can't be entered yet, see
   * `canEnterPendingShare`.
   */
  readonly available: string | null;
}

/** Market data and balance from which the form's numbers are calculated. */
export interface OrderMarketData {
  /** Number of decimals of an amount in the quote coin. */
  readonly amountPrecision: number;
  readonly quantityPrecision: number;
  /** Empty until the first ticker has arrived. */
  readonly lastPrice: string;
  /**
   * Balance that the order can spend: in the quote coin to buy, in the base coin to sell. Null if
   * unknown.
   */
  readonly available: string | null;
  readonly unit: SpotOrderUnit;
}

type Precisions = Pick<OrderMarketData, 'amountPrecision' | 'quantityPrecision'>;

export const precisionsOf = (pair: MarketSymbol<'spot'> | undefined): Precisions => ({
  amountPrecision: pair?.pricePrecision ?? 2,
  quantityPrecision: pair?.quantityPrecision ?? 4,
});

export const emptyForm = ({ isBuy }: Pick<SpotOrderForm, 'isBuy'>): SpotOrderForm => ({
  isBuy,
  isLimit: true,
  price: '',
  typedPrice: '',
  quantity: '',
  amount: '',
  entered: 'quantity',
  keepsAmount: false,
  share: null,
});

/** Clears the size and the slider. The price stays. */
export const clearVolume = (form: SpotOrderForm): SpotOrderForm => ({
  ...form,
  quantity: '',
  amount: '',
  keepsAmount: false,
  share: null,
});

/**
 * Returns whether the user has entered the same order. The calculated number may differ, as it
 * follows the price.
 */
export const isSameForm = (first: SpotOrderForm, second: SpotOrderForm): boolean =>
  first.isBuy === second.isBuy &&
  first.isLimit === second.isLimit &&
  (!first.isLimit || first.typedPrice === second.typedPrice) &&
  first.entered === second.entered &&
  first[first.entered] === second[second.entered];

/** Rounds down, so that an order never needs more than the available balance. */
const truncate = (value: Decimal, decimals: number) => value.toFixed(decimals, Decimal.ROUND_DOWN);

export function enterQuantity(
  form: SpotOrderForm,
  quantity: string,
  precisions: Precisions,
): SpotOrderForm {
  const price = toDecimalOrZero(form.price);
  const typed = { ...clearVolume(form), quantity, entered: 'quantity' } as const;
  if (quantity === '' || !form.isLimit || price.isZero()) return typed;
  const amount = toDecimalOrZero(quantity).times(price);
  return { ...typed, amount: truncate(amount, precisions.amountPrecision) };
}

export function enterAmount(
  form: SpotOrderForm,
  amount: string,
  precisions: Precisions,
): SpotOrderForm {
  const price = toDecimalOrZero(form.price);
  const keepsAmount = form.isLimit && price.isZero();
  const typed = { ...clearVolume(form), amount, entered: 'amount', keepsAmount } as const;
  if (amount === '' || !form.isLimit || price.isZero()) return typed;
  const quantity = divideDecimals(toDecimalOrZero(amount), price);
  return { ...typed, quantity: truncate(quantity, precisions.quantityPrecision) };
}

/**
 * Sets a price that the user has typed. The quantity stays and the amount is recalculated, unless
 * the amount was entered before there was a price. Market orders ignore the price.
 */
export function enterPrice(
  form: SpotOrderForm,
  price: string,
  precisions: Precisions,
): SpotOrderForm {
  const priced = { ...form, price, typedPrice: price };
  // The user is typing a new price, or the last price will be filled in.
  if (!form.isLimit || toDecimalOrZero(price).isZero()) return priced;
  return form.quantity === '' || form.keepsAmount
    ? { ...autofillPrice(form, price, precisions), typedPrice: price }
    : enterQuantity(priced, form.quantity, precisions);
}

/** Sets a price that was filled in automatically. The number that the user has entered stays. */
export function autofillPrice(
  form: SpotOrderForm,
  price: string,
  precisions: Precisions,
): SpotOrderForm {
  const priced = { ...form, price, typedPrice: '' };
  const entered = form[form.entered];
  if (entered === '') return priced;
  const enter = form.entered === 'amount' ? enterAmount : enterQuantity;
  const { share, keepsAmount } = form;
  return { ...enter(priced, entered, precisions), share, keepsAmount };
}

/**
 * Enters a share of the available balance, in per cent. If the balance isn't loaded yet, or a
 * market order has no price, the numbers stay empty until then: see `canEnterPendingShare`.
 */
export function enterBalancePercent(
  form: SpotOrderForm,
  percent: number,
  market: OrderMarketData,
): SpotOrderForm {
  const { isBuy } = form;
  const { available, amountPrecision, quantityPrecision } = market;
  const price = priceOf(form, market);
  if (available === null || !canCalculateShare(form, price)) {
    return { ...clearVolume(form), share: { percent, available: null } };
  }
  const part = toDecimalOrZero(available).times(percent).div(100);
  const share = { percent, available };
  // When buying, the share is an amount, and the quantity is calculated from it. When selling, it
  // is the reverse.
  if (price.isZero()) {
    const enter = isBuy ? enterAmount : enterQuantity;
    return {
      ...enter(form, truncate(part, isBuy ? amountPrecision : quantityPrecision), market),
      share,
    };
  }
  const quantity = truncate(isBuy ? part.div(price) : part, quantityPrecision);
  const amount = truncate(isBuy ? part : price.times(quantity), amountPrecision);
  const entered = isBuy ? 'amount' : 'quantity';
  // If the share had to wait for the balance, the user may be typing the price now. The amount then
  // stays while they continue.
  const keepsAmount = isBuy && form.isLimit && form.share?.available === null;
  return { ...form, amount, quantity, entered, keepsAmount, share };
}

/** A market order needs a price, as its size may be displayed in the other coin. */
const canCalculateShare = ({ isLimit }: SpotOrderForm, price: Decimal) =>
  isLimit || !price.isZero();

/**
 * Returns whether a share was chosen with the slider before it could be entered, and now it can.
 */
export const canEnterPendingShare = (form: SpotOrderForm, market: OrderMarketData): boolean =>
  form.share?.available === null &&
  market.available !== null &&
  canCalculateShare(form, priceOf(form, market));

/**
 * Returns the price in the form, or the last price for market orders. Zero if there is none yet.
 */
export const priceOf = (
  { isLimit, price }: SpotOrderForm,
  { lastPrice }: OrderMarketData,
): Decimal => toDecimalOrZero(isLimit ? price : lastPrice);
