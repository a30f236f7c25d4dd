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
  /** Where the user has entered that price; else it comes and goes by itself. */
  readonly typedPrice: string;
  /** In the base coin. */
  readonly quantity: string;
  /** In the quote coin. */
  readonly amount: string;
  /** The number that was entered. It stays, and the other follows, when a price comes by itself. */
  readonly entered: 'quantity' | 'amount';
  /** For an amount that was there before any price: it also stays while one is typed, digit by digit. */
  readonly keepsAmount: boolean;
  /** What the slider has taken; null once a number has been typed after it. */
  readonly share: Share | null;
}

interface Share {
  /** In per cent. */
  readonly ratio: number;
  /** What was available then; null where it can't be taken yet, and nothing is entered. */
  readonly of: string | null;
}

/** What the form's numbers depend on. */
export interface OrderMarket {
  /** Decimals of an amount in the quote coin. */
  readonly amountPrecision: number;
  readonly quantityPrecision: number;
  /** Empty until the first ticker has come. */
  readonly lastPrice: string;
  /** What the user can spend, of the quote coin to buy and of the base coin to sell; null if unknown. */
  readonly available: string | null;
  readonly unit: SpotOrderUnit;
}

type Precisions = Pick<OrderMarket, 'amountPrecision' | 'quantityPrecision'>;

export const precisionsOf = (pair: MarketSymbol<'spot'> | undefined): Precisions => ({
  amountPrecision: pair?.pricePrecision ?? 2,
  quantityPrecision: pair?.quantityPrecision ?? 4,
});

export const emptyForm = (isBuy: boolean): SpotOrderForm => ({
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

/** The price stays. */
export const clearVolume = (form: SpotOrderForm): SpotOrderForm => ({
  ...form,
  quantity: '',
  amount: '',
  keepsAmount: false,
  share: null,
});

/** Whether the user has entered the same; the other number follows the price. */
export const isSameEntry = (one: SpotOrderForm, other: SpotOrderForm): boolean =>
  one.isBuy === other.isBuy &&
  one.isLimit === other.isLimit &&
  (!one.isLimit || one.typedPrice === other.typedPrice) &&
  one.entered === other.entered &&
  one[one.entered] === other[other.entered];

/** Never more than the value: what is spent must be there. */
const cut = (value: Decimal, places: number) => value.toFixed(places, Decimal.ROUND_DOWN);

export function typeQuantity(
  form: SpotOrderForm,
  quantity: string,
  precisions: Precisions,
): SpotOrderForm {
  const price = toDecimalOrZero(form.price);
  const typed = { ...clearVolume(form), quantity, entered: 'quantity' } as const;
  if (quantity === '' || !form.isLimit || price.isZero()) return typed;
  const amount = toDecimalOrZero(quantity).times(price);
  return { ...typed, amount: cut(amount, precisions.amountPrecision) };
}

export function typeAmount(
  form: SpotOrderForm,
  amount: string,
  precisions: Precisions,
): SpotOrderForm {
  const price = toDecimalOrZero(form.price);
  const keepsAmount = form.isLimit && price.isZero();
  const typed = { ...clearVolume(form), amount, entered: 'amount', keepsAmount } as const;
  if (amount === '' || !form.isLimit || price.isZero()) return typed;
  const quantity = divideDecimals(toDecimalOrZero(amount), price);
  return { ...typed, quantity: cut(quantity, precisions.quantityPrecision) };
}

/**
 * The quantity stays and the amount follows; only an amount that was there first stays itself. A market
 * order doesn't go by this price.
 */
export function typePrice(
  form: SpotOrderForm,
  price: string,
  precisions: Precisions,
): SpotOrderForm {
  const priced = { ...form, price, typedPrice: price };
  // It is being typed anew, or the last one will take its place.
  if (!form.isLimit || toDecimalOrZero(price).isZero()) return priced;
  return form.quantity === '' || form.keepsAmount
    ? { ...givePrice(form, price, precisions), typedPrice: price }
    : typeQuantity(priced, form.quantity, precisions);
}

/** For a price that comes by itself: whatever the user has entered stays. */
export function givePrice(
  form: SpotOrderForm,
  price: string,
  precisions: Precisions,
): SpotOrderForm {
  const priced = { ...form, price, typedPrice: '' };
  const entered = form[form.entered];
  if (entered === '') return priced;
  const type = form.entered === 'amount' ? typeAmount : typeQuantity;
  const { share, keepsAmount } = form;
  return { ...type(priced, entered, precisions), share, keepsAmount };
}

/**
 * Enters this share of what is available, in per cent. Where that isn't known yet, or a market order has
 * no price, nothing is entered until it is there: `isShareDue`.
 */
export function moveRatio(form: SpotOrderForm, ratio: number, market: OrderMarket): SpotOrderForm {
  const { isBuy } = form;
  const { available, amountPrecision, quantityPrecision } = market;
  const price = priceOf(form, market);
  if (available === null || !canTakeShare(form, price)) {
    return { ...clearVolume(form), share: { ratio, of: null } };
  }
  const part = toDecimalOrZero(available).times(ratio).div(100);
  const share = { ratio, of: available };
  // To buy, the share is an amount and the quantity follows from it; to sell, the other way round.
  if (price.isZero()) {
    const type = isBuy ? typeAmount : typeQuantity;
    return { ...type(form, cut(part, isBuy ? amountPrecision : quantityPrecision), market), share };
  }
  const quantity = cut(isBuy ? part.div(price) : part, quantityPrecision);
  const amount = cut(isBuy ? part : price.times(quantity), amountPrecision);
  const entered = isBuy ? 'amount' : 'quantity';
  // Of a share that had to wait, the price may only just be typed.
  const keepsAmount = isBuy && form.isLimit && form.share?.of === null;
  return { ...form, amount, quantity, entered, keepsAmount, share };
}

/** A market order may show what it takes in the other coin. */
const canTakeShare = ({ isLimit }: SpotOrderForm, price: Decimal) => isLimit || !price.isZero();

/** Whether a share that the slider was moved to can be taken now. */
export const isShareDue = (form: SpotOrderForm, market: OrderMarket): boolean =>
  form.share?.of === null && market.available !== null && canTakeShare(form, priceOf(form, market));

/** Of the form, or of the market for a market order; zero when there is none yet. */
export const priceOf = ({ isLimit, price }: SpotOrderForm, { lastPrice }: OrderMarket): Decimal =>
  toDecimalOrZero(isLimit ? price : lastPrice);
