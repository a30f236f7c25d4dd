import { type Decimal, tryParseDecimal } from '../decimal';
import { numberSymbols } from './numberSymbols';

const OTHER_DIGITS = /[٠-٩۰-۹０-９]/g;

/** Arabic, Persian and full-width keyboards: their ten digits lie in a row from a multiple of 16. */
export const withPlainDigits = (text: string): string =>
  text.replace(OTHER_DIGITS, (digit) => String(digit.charCodeAt(0) % 16));

/** Western and Indian groups alike: the last has three digits. */
const GROUPED = /^[+-]?[1-9]\d{0,2}(?:,\d{2,3})*,\d{3}$/;

/**
 * A number as a person reads or types it, in the form that requests and `parseDecimal` take.
 * What isn't grouped properly keeps its separators, so that 1,5 is refused and never read as 15.
 */
export function stripNumberGrouping(typed: string): string {
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  const text = withPlainDigits(typed);
  const point = text.indexOf(decimalSeparator);
  const whole = point < 0 ? text : text.slice(0, point);
  const fraction = point < 0 ? '' : `.${text.slice(point + decimalSeparator.length)}`;
  const grouped = GROUPED.test(whole.replaceAll(groupingSeparator, ','));
  return (grouped ? whole.replaceAll(groupingSeparator, '') : whole) + fraction;
}

/** None when it is no number. Texts of the server are read with `tryParseDecimal`. */
export const parseTypedDecimal = (typed: string): Decimal | null =>
  tryParseDecimal(stripNumberGrouping(typed));
