import type { DecimalInput } from '../decimal';
import { localizeDecimalPoint } from './numberSymbols';
import { toDecimalText, toFixedDecimals } from './toFixedDecimals';

const UNITS = [
  [12, 'T'],
  [9, 'B'],
  [6, 'M'],
  [3, 'K'],
] as const;

/** Splits 1234567 into "1.234567" and "M". Moves only the decimal point and keeps all digits. */
export function splitCompactUnit(value: DecimalInput): [number: string, unit: string] {
  const text = toDecimalText(value);
  const sign = text.startsWith('-') ? '-' : '';
  const [whole = '0', fraction = ''] = text.slice(sign.length).split('.');
  const unit = UNITS.find(([digits]) => whole.length > digits);
  if (!unit) return [text, ''];
  const point = whole.length - unit[0];
  return [`${sign}${whole.slice(0, point)}.${whole.slice(point)}${fraction}`, unit[1]];
}

/** Formats volumes and turnover: 1234567 becomes 1.23M. */
export function formatCompact(value: DecimalInput, decimals = 2): string {
  const [number, unit] = splitCompactUnit(value);
  return localizeDecimalPoint(toFixedDecimals(number, decimals, 'truncate')) + unit;
}
