import { orElse } from './containers';
import type { Reader } from './Reader';
import { decimalText, flag, integer, scalarText } from './scalars';

/** Reads a number that the record can do without. Null if missing or invalid. */
export const decimalOrNull = orElse(decimalText, null);

/** Like `optional`, but also treats an empty text as missing. */
export const unlessEmpty =
  <T, Fallback>(read: Reader<T>, fallback: Fallback): Reader<T | Fallback> =>
  (value) =>
    value === '' || value === undefined || value === null ? fallback : read(value);

/** Reads an amount. 0 if missing. Throws if invalid, as the record would be useless without it. */
export const strictDecimalOrZero = unlessEmpty(decimalText, '0');
/** Reads an amount that the record can do without. 0 if missing, null if invalid. */
export const decimalZeroIfMissing = orElse(strictDecimalOrZero, null);
/**
 * Reads a rate or a share. 0 if missing or invalid: the exchange sends "NaN" for accounts that
 * started with nothing. Don't use this for amounts.
 */
export const rateOrZero: Reader<string> = orElse(strictDecimalOrZero, '0');
export const integerOrNull = orElse(integer, null);
/** Reads a count, such as days or trades. 0 if missing, null if invalid. */
export const integerZeroIfMissing = orElse(unlessEmpty(integer, 0), null);
/** Reads a sum that can also be sent as words. Text that isn't a number is kept as it is. */
export const looseDecimal: Reader<string> = (value) =>
  orElse(decimalText, scalarText(value))(value);
export const looseDecimalOrNull = orElse(looseDecimal, null);
export const textOrNull = orElse(scalarText, null);
export const textOrEmpty = orElse(scalarText, '');
/** Reads an ID. Empty if it is missing or 0. */
export const idOrEmpty: Reader<string> = (value) => textOrEmpty(value).replace(/^0$/, '');
export const flagOrFalse = orElse(flag, false);

/** Reads a number that may be sent as text. The exchange leaves it out if it is 0. */
export const wholeNumber: Reader<number> = (value) => Math.trunc(Number(value)) || 0;

/**
 * Times above this are in milliseconds. In milliseconds, all dates since 1973 are above it; in
 * seconds, none for the next 3000 years.
 */
const MAX_SECONDS = 1e11;

/**
 * Returns a time in milliseconds, or 0 if there is none. Only for the few times that the exchange
 * may also send in seconds.
 */
export const timeOrZero: Reader<number> = (value) => {
  const time = wholeNumber(value);
  return time < MAX_SECONDS ? time * 1000 : time;
};
