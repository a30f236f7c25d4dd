import { type DecimalInput, tryParseDecimal } from '../decimal';
import { formatDecimal } from './formatDecimal';

/** "+2.41%" for a rate that is in percent already; null when it is no number. */
export function formatChangePercent(rate: DecimalInput): string | null {
  if (tryParseDecimal(rate) === null) return null;
  const text = formatDecimal(rate, 2);
  return `${/^[^-]*[1-9]/.test(text) ? '+' : ''}${text}%`;
}

/** For changes and profits, where a gain and a loss both carry their sign. */
export const prefixPlusSign = (numberText: string): string =>
  numberText.startsWith('-') ? numberText : `+${numberText}`;
