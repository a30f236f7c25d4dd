import { type DecimalInput, type RoundingMode, toDecimalOrZero } from '../decimal';
import { DECIMAL_ROUNDING } from '../decimal/Decimal';

const PLAIN = /^-?(?:0|[1-9]\d*)(?:\.\d+)?$/;

/** The digits without an exponent; a value that is no number counts as 0. */
export const plainText = (value: DecimalInput): string =>
  typeof value === 'string' && PLAIN.test(value) ? value : toDecimalOrZero(value).toFixed();

/** Exactly `places` decimals, digits beyond them dropped. */
function cut(text: string, places: number): string {
  const point = text.indexOf('.');
  const whole = point < 0 ? text : text.slice(0, point);
  if (places === 0) return whole;
  const fraction = point < 0 ? '' : text.slice(point + 1, point + 1 + places);
  return `${whole}.${fraction.padEnd(places, '0')}`;
}

export const withoutSignOfZero = (text: string) =>
  text.startsWith('-') && !/[1-9]/.test(text) ? text.slice(1) : text;

/**
 * Exactly `places` decimals, with a point and without grouping. Prices arrive as text by the
 * thousand, so cutting works on the text itself; only real rounding takes a Decimal.
 */
export function fixedText(value: DecimalInput, places: number, mode: RoundingMode): string {
  const text =
    mode === 'truncate'
      ? cut(plainText(value), places)
      : toDecimalOrZero(value).toFixed(places, DECIMAL_ROUNDING[mode]);
  return withoutSignOfZero(text);
}

/** 12.3400 becomes 12.34, 5.000 becomes 5, 1.50e+22 becomes 1.5e+22. */
export const trimDecimalZeros = (text: string): string =>
  text.includes('.') ? text.replace(/\.?0*(?=e|$)/, '') : text;
