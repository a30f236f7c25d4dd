import { Decimal } from '@/lib/decimal';
import { badParameter } from './readBody';

/** A positive decimal, as a text or a number, without an exponent. */
export function decimalField(body: Record<string, unknown>, name: string): Decimal {
  const value = body[name];
  const text = typeof value === 'number' ? String(value) : value;
  if (typeof text !== 'string' || !/^\d{1,20}(\.\d{1,20})?$/.test(text)) throw badParameter(name);
  const amount = new Decimal(text);
  if (!amount.gt(0)) throw badParameter(name);
  return amount;
}
