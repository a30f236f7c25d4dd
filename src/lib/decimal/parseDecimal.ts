import { Decimal } from './Decimal';

export type DecimalInput = Decimal | string | number | bigint | null | undefined;

/** No amount has an exponent of four digits: written out, it would fill the device's memory. */
const DECIMAL_TEXT = /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d{1,3})?$/i;

/**
 * Reads what the server, a record or the code itself holds, always with a point before the
 * fraction. What a person typed is read with `parseTypedDecimal`.
 */
export function tryParseDecimal(value: DecimalInput): Decimal | null {
  if (value === null || value === undefined) return null;
  if (typeof value === 'object') return value;
  const text = String(value);
  return DECIMAL_TEXT.test(text) ? new Decimal(text.replace(/^\+/, '')) : null;
}

export function parseDecimal(value: DecimalInput): Decimal {
  const decimal = tryParseDecimal(value);
  if (!decimal) throw new Error(`${value} is not a valid format`);
  return decimal;
}

export const toDecimalOrZero = (value: DecimalInput): Decimal =>
  tryParseDecimal(value) ?? new Decimal(0);
