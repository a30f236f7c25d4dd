import { type DecimalInput, type RoundingMode, toDecimalOrZero } from '../decimal';
import { DECIMAL_ROUNDING } from '../decimal/Decimal';

const PLAIN = /^-?(?:0|[1-9]\d*)(?:\.\d+)?$/;

/** Returns a number as text without an exponent. Invalid values count as 0. */
export const toDecimalText = (value: DecimalInput): string =>
  typeof value === 'string' && PLAIN.test(value) ? value : toDecimalOrZero(value).toFixed();

/** Returns a number with exactly `decimals` decimals, truncated or padded with zeros. */
function truncate(text: string, decimals: number): string {
  const point = text.indexOf('.');
  const whole = point < 0 ? text : text.slice(0, point);
  if (decimals === 0) return whole;
  const fraction = point < 0 ? '' : text.slice(point + 1, point + 1 + decimals);
  return `${whole}.${fraction.padEnd(decimals, '0')}`;
}

export const withoutSignOfZero = (text: string) =>
  text.startsWith('-') && !/[1-9]/.test(text) ? text.slice(1) : text;

/**
 * Returns a number with exactly `decimals` decimals, a decimal point and no grouping. Truncates the
 * text itself, since thousands of prices arrive as text and `Decimal` is slower. Only rounding
 * needs `Decimal`.
 */
export function toFixedDecimals(value: DecimalInput, decimals: number, mode: RoundingMode): string {
  const text =
    mode === 'truncate'
      ? truncate(toDecimalText(value), decimals)
      : toDecimalOrZero(value).toFixed(decimals, DECIMAL_ROUNDING[mode]);
  return withoutSignOfZero(text);
}

/** Removes trailing zeros: 12.3400 becomes 12.34, 5.000 becomes 5, and 1.50e+22 becomes 1.5e+22. */
export const trimDecimalZeros = (text: string): string =>
  text.includes('.') ? text.replace(/\.?0*(?=e|$)/, '') : text;
