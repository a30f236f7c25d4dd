import { Decimal, decimalSetScale, tryParseDecimal } from '../decimal';
import type { Figure, Side } from '../futures';
import { joinThousands, type Reader, textOrEmpty, textOrNull } from '../read';

/** A contract as far as advice is counted in it. */
export interface AdvisedContract {
  /** Coins in one contract. */
  readonly multiplier: Decimal;
  /** Decimals of its prices; undefined where they stay as they were sent. */
  readonly pricePlaces: number | undefined;
}

const SIDES: Readonly<Record<string, Side>> = {
  long: 'long',
  buy: 'long',
  short: 'short',
  sell: 'short',
};

export const readSide: Reader<Side | null> = (value) =>
  SIDES[textOrNull(value)?.toLowerCase() ?? ''] ?? null;

/** Scores, risks and profits may be 0, or below. */
export const readFigure: Reader<Figure> = (value) => {
  if (typeof value === 'number') return tryParseDecimal(value);
  if (typeof value !== 'string') return null;
  return tryParseDecimal(joinThousands(value));
};

/** A score or a risk in whole percent. */
export const readWhole: Reader<number | null> = (value) => {
  const figure = readFigure(value);
  return figure && decimalSetScale(figure, 0).toNumber();
};

/** Prices, sizes and shares: whoever sends 0 doesn't know them. */
export const readAmount: Reader<Figure> = (value) => {
  const figure = readFigure(value);
  return figure?.gt(0) ? figure : null;
};

/** A whole number above 0, as of a leverage. */
export const readCount: Reader<number | null> = (value) => {
  const count = readAmount(value)?.toNumber();
  return Number.isSafeInteger(count) ? (count ?? null) : null;
};

/** Whoever sends 0 doesn't know it. */
export const readId: Reader<string | null> = (value) =>
  textOrEmpty(value).replace(/^0$/, '') || null;

/** 0 is none, too. */
const isSent = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== '' && !readFigure(value)?.isZero();

/** What was sent and can't be read must not pass for what wasn't sent: an order would leave without it. */
export const isGarbled = (
  sent: Readonly<Record<string, unknown>>,
  readers: Readonly<Record<string, Reader<unknown>>>,
): boolean =>
  Object.entries(readers).some(([name, read]) => isSent(sent[name]) && read(sent[name]) === null);

const HUNDRED = new Decimal(100);

/** A part of a position: up to 1 it comes as a fraction, above that in percent. */
export const readPart: Reader<Figure> = (value) => {
  const part = readAmount(value);
  if (!part || part.gt(HUNDRED)) return null;
  return part.gt(1) ? part.div(HUNDRED) : part;
};

/** As the contract can have it: so it is shown, counted with and sent. */
export function contractPrice(price: Figure, { pricePlaces }: AdvisedContract): Figure {
  if (!price || pricePlaces === undefined) return price;
  const rounded = decimalSetScale(price, pricePlaces, 'round');
  return rounded.gt(0) ? rounded : null;
}
