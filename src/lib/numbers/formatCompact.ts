import type { DecimalInput } from '../decimal';
import { fixedText, plainText } from './fixedText';
import { localizeDecimalPoint } from './numberSymbols';

const UNITS = [
  [12, 'T'],
  [9, 'B'],
  [6, 'M'],
  [3, 'K'],
] as const;

/** 1234567 becomes 1.234567 and M: the point moves, no digit is lost. */
export function splitCompactUnit(value: DecimalInput): [number: string, unit: string] {
  const text = plainText(value);
  const sign = text.startsWith('-') ? '-' : '';
  const [whole = '0', fraction = ''] = text.slice(sign.length).split('.');
  const unit = UNITS.find(([digits]) => whole.length > digits);
  if (!unit) return [text, ''];
  const point = whole.length - unit[0];
  return [`${sign}${whole.slice(0, point)}.${whole.slice(point)}${fraction}`, unit[1]];
}

/** Volumes and turnover: 1234567 is shown as 1.23M. */
export function formatCompact(value: DecimalInput, places = 2): string {
  const [number, unit] = splitCompactUnit(value);
  return localizeDecimalPoint(fixedText(number, places, 'truncate')) + unit;
}
