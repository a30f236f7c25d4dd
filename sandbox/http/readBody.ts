import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { Refusal } from './route';

export const badParameter = (name: string) => new Refusal('10001', `Parameter error: ${name}`);

/**
 * The functions in this file read fields of a request. A missing or malformed field is refused with
 * a "Parameter error", as the exchange does.
 */
export function textField(body: Record<string, unknown>, name: string): string {
  const value = body[name];
  if (typeof value !== 'string' || value === '') throw badParameter(name);
  return value;
}

export function optionalText(body: Record<string, unknown>, name: string): string | null {
  const value = body[name];
  if (value === undefined || value === null || value === '') return null;
  if (typeof value !== 'string') throw badParameter(name);
  return value;
}

/** Accepts a date, with or without a time. Returns milliseconds. */
export function dateField(body: Record<string, unknown>, name: string): number {
  const time = Date.parse(textField(body, name));
  if (Number.isNaN(time)) throw badParameter(name);
  return time;
}

/** Accepts an integer as a number or a string. */
export function integerField(
  body: Record<string, unknown>,
  name: string,
  fallback?: number,
): number {
  const value = body[name] ?? fallback;
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  if (typeof number !== 'number' || !Number.isSafeInteger(number)) throw badParameter(name);
  return number;
}

/** Accepts a positive number, or a positive decimal string without an exponent. */
export function decimalField(body: Record<string, unknown>, name: string): Decimal {
  const value = body[name];
  const text = typeof value === 'number' ? tryParseDecimal(value)?.toString() : value;
  if (typeof text !== 'string' || !/^\d{1,20}(\.\d{1,20})?$/.test(text)) throw badParameter(name);
  const amount = new Decimal(text);
  if (!amount.gt(0)) throw badParameter(name);
  return amount;
}
