import { type DecimalInput, tryParseDecimal } from '../decimal';
import { formatDecimal } from './formatDecimal';

/** Formats a rate that is already in percent: "+2.41%". Returns null if it is invalid. */
export function formatChangePercent(rate: DecimalInput): string | null {
  if (tryParseDecimal(rate) === null) return null;
  const text = formatDecimal(rate, 2);
  return `${/^[^-]*[1-9]/.test(text) ? '+' : ''}${text}%`;
}

/** Adds a plus sign unless the number is negative. For changes and profits. */
export const prefixPlusSign = (numberText: string): string =>
  numberText.startsWith('-') ? numberText : `+${numberText}`;
