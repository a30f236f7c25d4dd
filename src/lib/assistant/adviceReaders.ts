import { Decimal, decimalSetScale, tryParseDecimal } from '../decimal';
import type { NullableDecimal, Side } from '../futures';
import { type Reader, removeGroupingCommas, textOrEmpty, textOrNull } from '../read';

/** Properties of a contract that are needed to read the assistant's advice. */
export interface AdvisedContract {
  /** Coins per contract. */
  readonly multiplier: Decimal;
  /** Decimals of the contract's prices. Undefined to keep prices as they were sent. */
  readonly priceDecimals: number | undefined;
}

const SIDES: Readonly<Record<string, Side>> = {
  long: 'long',
  buy: 'long',
  short: 'short',
  sell: 'short',
};

export const readSide: Reader<Side | null> = (value) =>
  SIDES[textOrNull(value)?.toLowerCase() ?? ''] ?? null;

/** Reads a score, risk or profit, which can be 0 or negative. Returns null if it can't be read. */
export const readDecimal: Reader<NullableDecimal> = (value) => {
  if (typeof value === 'number') return tryParseDecimal(value);
  if (typeof value !== 'string') return null;
  return tryParseDecimal(removeGroupingCommas(value));
};

/** Reads a score or a risk in whole percent. */
export const readWholePercent: Reader<number | null> = (value) => {
  const figure = readDecimal(value);
  return figure && decimalSetScale(figure, 0).toNumber();
};

/**
 * Reads a price, size or fraction. The exchange sends 0 if the value is unknown, so 0 is read as
 * null.
 */
export const readAmount: Reader<NullableDecimal> = (value) => {
  const figure = readDecimal(value);
  return figure?.gt(0) ? figure : null;
};

/** Reads a whole number above 0, such as a leverage. */
export const readCount: Reader<number | null> = (value) => {
  const count = readAmount(value)?.toNumber();
  return Number.isSafeInteger(count) ? (count ?? null) : null;
};

/** Reads an ID. The exchange sends 0 if there is none. */
export const readId: Reader<string | null> = (value) =>
  textOrEmpty(value).replace(/^0$/, '') || null;

/** 0 counts as not sent. */
const isSent = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== '' && !readDecimal(value)?.isZero();

/**
 * Returns whether a value was sent but can't be read. It must not count as missing: otherwise the
 * order would be placed without it, for example without its stop loss.
 */
export const hasUnreadableValue = (
  fields: Readonly<Record<string, unknown>>,
  readers: Readonly<Record<string, Reader<unknown>>>,
): boolean =>
  Object.entries(readers).some(
    ([name, read]) => isSent(fields[name]) && read(fields[name]) === null,
  );

const HUNDRED = new Decimal(100);

/** Reads a fraction of a position. Values up to 1 are sent as fractions, larger ones in percent. */
export const readFraction: Reader<NullableDecimal> = (value) => {
  const fraction = readAmount(value);
  if (!fraction || fraction.gt(HUNDRED)) return null;
  return fraction.gt(1) ? fraction.div(HUNDRED) : fraction;
};

/**
 * Rounds a price to the decimals of the contract, so that the app displays, calculates with and
 * sends the same price.
 */
export function roundContractPrice(
  price: NullableDecimal,
  { priceDecimals }: AdvisedContract,
): NullableDecimal {
  if (!price || priceDecimals === undefined) return price;
  const rounded = decimalSetScale(price, priceDecimals, 'round');
  return rounded.gt(0) ? rounded : null;
}
