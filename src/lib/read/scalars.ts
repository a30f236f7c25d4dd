import { Decimal } from '../decimal';
import { ReadError, type Reader } from './Reader';

export const text: Reader<string> = (value) => {
  if (typeof value === 'string') return value;
  throw new ReadError('a text', value);
};

const isScalar = (value: unknown) => typeof value === 'number' || typeof value === 'boolean';

/** A text, or a number or flag as text: identifiers above all, which the exchange sends in both ways. */
export const textForm: Reader<string> = (value) => {
  if (typeof value === 'string') return value;
  if (isScalar(value)) return String(value);
  throw new ReadError('a text or a number', value);
};

/** Yes or no, which may come as a number or a text, too. */
export const flag: Reader<boolean> = (value) => {
  if (isScalar(value)) return Boolean(value);
  if (typeof value === 'string' && /^(?:true|1)$/i.test(value)) return true;
  if (typeof value === 'string' && /^(?:false|0)$/i.test(value)) return false;
  throw new ReadError('true or false', value);
};

/** One of a few known values: `oneOf('left', 'right')`. */
export const oneOf =
  <const T extends string | number>(...values: readonly T[]): Reader<T> =>
  (value) => {
    if (values.includes(value as T)) return value as T;
    throw new ReadError(values.join(' or '), value);
  };

const PLAIN = /^[+-]?\d+(\.\d+)?$/;
const WITH_EXPONENT = /^[+-]?\d+(\.\d+)?e[+-]?\d{1,3}$/i;
const WITH_THOUSANDS = /^[+-]?[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/;

/** Thousands may come set apart, "1,234.5": any other comma may stand for a point. */
export const joinThousands = (text: string): string =>
  WITH_THOUSANDS.test(text) ? text.replaceAll(',', '') : text;

/**
 * A whole number, whatever it comes as: 10, "10", "10.0", "1,000". A fraction is cut off. One too long to be exact
 * is refused: ids are texts.
 */
export const integer: Reader<number> = (value) => {
  const sent = typeof value === 'string' ? joinThousands(value) : value;
  const isNumber =
    typeof sent === 'string'
      ? PLAIN.test(sent) || WITH_EXPONENT.test(sent)
      : typeof sent === 'number';
  const number = isNumber ? Math.trunc(Number(sent)) : Number.NaN;
  // Never -0, which is written differently.
  if (Number.isSafeInteger(number)) return number || 0;
  throw new ReadError('an integer', value);
};

/** The same where true and false may stand for 1 and 0. Elsewhere a plain yes is no number: it may spare a proof. */
export const integerOrFlag: Reader<number> = (value) =>
  integer(typeof value === 'boolean' ? Number(value) : value);

/** For what would break a page if it were absurd: decimals of a price, a highest leverage. */
export const integerBetween =
  (least: number, most: number): Reader<number> =>
  (value) => {
    const number = integer(value);
    if (number >= least && number <= most) return number;
    throw new ReadError(`an integer from ${least} to ${most}`, value);
  };

/** A price or an amount, digit for digit, never with an exponent. */
export const decimalText: Reader<string> = (value) => {
  const told = typeof value === 'number' ? String(value) : value;
  if (typeof told === 'string') {
    const sent = joinThousands(told);
    if (PLAIN.test(sent)) return sent.replace('+', '');
    if (WITH_EXPONENT.test(sent)) return new Decimal(sent).toString();
  }
  throw new ReadError('a decimal number', value);
};

/** What is multiplied or divided by, such as a contract's size. */
export const positiveDecimal: Reader<string> = (value) => {
  const number = decimalText(value);
  if (new Decimal(number).gt(0)) return number;
  throw new ReadError('a number above 0', value);
};

/** Accepts whatever is there, for answers that nobody looks at. */
export const anything: Reader<unknown> = (value) => value;
