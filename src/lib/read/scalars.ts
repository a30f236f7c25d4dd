import { Decimal } from '../decimal';
import { ReadError, type Reader } from './Reader';

export const text: Reader<string> = (value) => {
  if (typeof value === 'string') return value;
  throw new ReadError('a string', value);
};

const isNumberOrBoolean = (value: unknown) =>
  typeof value === 'number' || typeof value === 'boolean';

/**
 * Reads text, and converts numbers and booleans to text. Mainly for IDs, which the exchange sends
 * both as numbers and as text.
 */
export const scalarText: Reader<string> = (value) => {
  if (typeof value === 'string') return value;
  if (isNumberOrBoolean(value)) return String(value);
  throw new ReadError('a string or a number', value);
};

/** Reads a boolean, which can also be sent as a number or as text. */
export const flag: Reader<boolean> = (value) => {
  if (isNumberOrBoolean(value)) return Boolean(value);
  if (typeof value === 'string' && /^(?:true|1)$/i.test(value)) return true;
  if (typeof value === 'string' && /^(?:false|0)$/i.test(value)) return false;
  throw new ReadError('true or false', value);
};

/** Accepts only the given values: `oneOf('left', 'right')`. */
export const oneOf =
  <const T extends string | number>(...values: readonly T[]): Reader<T> =>
  (value) => {
    if (values.includes(value as T)) return value as T;
    throw new ReadError(values.join(' or '), value);
  };

const PLAIN = /^[+-]?\d+(\.\d+)?$/;
const WITH_EXPONENT = /^[+-]?\d+(\.\d+)?e[+-]?\d{1,3}$/i;
const WITH_THOUSANDS = /^[+-]?[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/;

/**
 * Removes the grouping commas from "1,234.5". Keeps all other commas, as they could be decimal
 * separators.
 */
export const removeGroupingCommas = (text: string): string =>
  WITH_THOUSANDS.test(text) ? text.replaceAll(',', '') : text;

/**
 * Reads a whole number, sent as 10, "10", "10.0" or "1,000". Drops decimals. Throws if the number
 * is too large to be exact: read IDs as text.
 */
export const integer: Reader<number> = (value) => {
  const ungrouped = typeof value === 'string' ? removeGroupingCommas(value) : value;
  const isNumber =
    typeof ungrouped === 'string'
      ? PLAIN.test(ungrouped) || WITH_EXPONENT.test(ungrouped)
      : typeof ungrouped === 'number';
  const number = isNumber ? Math.trunc(Number(ungrouped)) : Number.NaN;
  // Replaces -0 with 0, as -0 can be displayed with its sign.
  if (Number.isSafeInteger(number)) return number || 0;
  throw new ReadError('an integer', value);
};

/**
 * Like `integer`, but reads true as 1 and false as 0. Elsewhere booleans are rejected on purpose: a
 * `true` that counts as 1 could spare the user a verification.
 */
export const integerOrFlag: Reader<number> = (value) =>
  integer(typeof value === 'boolean' ? Number(value) : value);

/**
 * Reads a whole number within a range. For values that would break a page if they were absurd, such
 * as the decimals of a price or the maximum leverage.
 */
export const integerBetween =
  (min: number, max: number): Reader<number> =>
  (value) => {
    const number = integer(value);
    if (number >= min && number <= max) return number;
    throw new ReadError(`an integer from ${min} to ${max}`, value);
  };

/** Reads a price or an amount as text, with all its digits and without an exponent. */
export const decimalText: Reader<string> = (value) => {
  const text = typeof value === 'number' ? String(value) : value;
  if (typeof text === 'string') {
    const ungrouped = removeGroupingCommas(text);
    if (PLAIN.test(ungrouped)) return ungrouped.replace('+', '');
    if (WITH_EXPONENT.test(ungrouped)) return new Decimal(ungrouped).toString();
  }
  throw new ReadError('a decimal number', value);
};

/** Reads a number above 0. For factors and divisors, such as the size of a contract. */
export const positiveDecimal: Reader<string> = (value) => {
  const number = decimalText(value);
  if (new Decimal(number).gt(0)) return number;
  throw new ReadError('a number above 0', value);
};

/** Accepts any value without checking it. */
export const anything: Reader<unknown> = (value) => value;
