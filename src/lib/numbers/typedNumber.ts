import { type Decimal, tryParseDecimal } from '../decimal';
import { numberSymbols } from './numberSymbols';

const OTHER_DIGITS = /[٠-٩۰-۹០-៩０-９]/g;

const ARABIC_GROUPING = '٬';
const ARABIC_DECIMAL = '٫';

/** Arabic, Persian, Khmer and full-width keyboards: their ten digits lie in a row from a multiple of 16. */
export const withPlainDigits = (text: string): string =>
  text.replace(OTHER_DIGITS, (digit) => String(digit.charCodeAt(0) % 16));

/** What is left of a code or a phone number without all that stands between its digits. */
export const digitsIn = (text: string): string => withPlainDigits(text).replace(/\D/g, '');

/** Western and Indian groups alike: the last has three digits. */
const GROUPED = /^[+-]?[1-9]\d{0,2}(?:,\d{2,3})*,\d{3}$/;

/**
 * A number as a person reads or types it, in the form that requests and `tryParseDecimal` take.
 * What isn't grouped properly keeps its separators, so that 1,5 is refused and never read as 15.
 */
export function stripNumberGrouping(typed: string): string {
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  const text = withPlainDigits(typed)
    .replaceAll(ARABIC_GROUPING, groupingSeparator)
    .replace(ARABIC_DECIMAL, decimalSeparator);
  const point = text.indexOf(decimalSeparator);
  const whole = point < 0 ? text : text.slice(0, point);
  const fraction = point < 0 ? '' : `.${text.slice(point + decimalSeparator.length)}`;
  const grouped = GROUPED.test(whole.replaceAll(groupingSeparator, ','));
  return (grouped ? whole.replaceAll(groupingSeparator, '') : whole) + fraction;
}

/** None when it is no number. Texts of the server are read with `tryParseDecimal`. */
export const parseTypedDecimal = (typed: string): Decimal | null =>
  tryParseDecimal(stripNumberGrouping(typed));

/** What a text field holds: its text and the selection, a caret when both ends are equal. */
export interface EditValue {
  readonly text: string;
  readonly start: number;
  readonly end: number;
}

export interface AmountInputRules {
  /** The precision of the coin or symbol. */
  readonly maxFractionDigits: number;
  /** Otherwise a separator typed first becomes "0." */
  readonly keepLeadingSeparator?: boolean;
  readonly allowSign?: boolean;
}

const SEPARATORS = ['.', ',', '٫'];
const UNSIGNED = /^\d*(?:[.,٫]\d*)?$/;
const SIGNED = /^[+-]?\d*(?:[.,٫]\d*)?$/;

const withCaretAtEnd = (text: string): EditValue => ({
  text,
  start: text.length,
  end: text.length,
});

/**
 * 1,234 where the device writes thousands so. A separator key pressed inside a number leaves the
 * caret behind it; anywhere else the text was pasted, and cutting it to 1.234 would change it.
 */
function isPastedThousands({ text, start }: EditValue): boolean {
  const at = text.indexOf(numberSymbols().groupingSeparator);
  return (
    at > 0 &&
    start !== at + 1 &&
    /^[+-]?[1-9]\d{0,2}$/.test(text.slice(0, at)) &&
    text.length === at + 4
  );
}

/**
 * The filter of amount fields: answers what the field shows after an edit. Any separator key
 * gives the device's own separator; an edit that makes no number is refused.
 */
export const decimalAmountInputFormatter =
  ({ maxFractionDigits, keepLeadingSeparator = true, allowSign = false }: AmountInputRules) =>
  (previous: EditValue, typed: EditValue): EditValue => {
    const next = { ...typed, text: withPlainDigits(typed.text) };
    const { decimalSeparator } = numberSymbols();
    if (!keepLeadingSeparator && SEPARATORS.includes(next.text.charAt(0)))
      return withCaretAtEnd(`0${decimalSeparator}`);
    if (!(allowSign ? SIGNED : UNSIGNED).test(next.text) || isPastedThousands(next))
      return previous;

    const text = next.text.replace(/[.,٫]/, decimalSeparator);
    const [whole = '', fraction = ''] = text.split(decimalSeparator);
    if (fraction.length > maxFractionDigits)
      return withCaretAtEnd(whole + decimalSeparator + fraction.slice(0, maxFractionDigits));
    return text === next.text ? next : withCaretAtEnd(text);
  };
