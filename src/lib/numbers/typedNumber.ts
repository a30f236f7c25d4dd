import { type Decimal, tryParseDecimal } from '../decimal';
import { numberSymbols } from './numberSymbols';

const OTHER_DIGITS = /[٠-٩۰-۹០-៩０-９]/g;

const ARABIC_GROUPING = '٬';
const ARABIC_DECIMAL = '٫';

/**
 * Converts Arabic, Persian, Khmer and full-width digits to 0 to 9. In each of these scripts, the
 * character code of zero is a multiple of 16.
 */
export const toAsciiDigits = (text: string): string =>
  text.replace(OTHER_DIGITS, (digit) => String(digit.charCodeAt(0) % 16));

/** Returns only the digits of a verification code or a phone number. */
export const digitsIn = (text: string): string => toAsciiDigits(text).replace(/\D/g, '');

/** Matches Western and Indian grouping. In both, the last group has three digits. */
const GROUPED = /^[+-]?[1-9]\d{0,2}(?:,\d{2,3})*,\d{3}$/;

/**
 * Converts a number that the user has typed or pasted into the format of requests and
 * `tryParseDecimal`. Keeps separators that don't form valid groups, so that "1,5" is rejected and
 * not read as 15.
 */
export function stripNumberGrouping(typed: string): string {
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  const text = toAsciiDigits(typed)
    .replaceAll(ARABIC_GROUPING, groupingSeparator)
    .replace(ARABIC_DECIMAL, decimalSeparator);
  const point = text.indexOf(decimalSeparator);
  const whole = point < 0 ? text : text.slice(0, point);
  const fraction = point < 0 ? '' : `.${text.slice(point + decimalSeparator.length)}`;
  const grouped = GROUPED.test(whole.replaceAll(groupingSeparator, ','));
  return (grouped ? whole.replaceAll(groupingSeparator, '') : whole) + fraction;
}

/**
 * Returns null if the text isn't a number. For numbers from the exchange, use `tryParseDecimal`.
 */
export const parseTypedDecimal = (typed: string): Decimal | null =>
  tryParseDecimal(stripNumberGrouping(typed));

/** Text and selection of a text field. `start` equals `end` if nothing is selected. */
export interface TextFieldValue {
  readonly text: string;
  readonly start: number;
  readonly end: number;
}

export interface AmountInputRules {
  /** Number of decimals of the coin or symbol. */
  readonly maxFractionDigits: number;
  /** If false, a separator that is typed first becomes "0.". */
  readonly keepLeadingSeparator?: boolean;
  readonly allowSign?: boolean;
}

const SEPARATORS = ['.', ',', '٫'];
const UNSIGNED = /^\d*(?:[.,٫]\d*)?$/;
const SIGNED = /^[+-]?\d*(?:[.,٫]\d*)?$/;

const withCaretAtEnd = (text: string): TextFieldValue => ({
  text,
  start: text.length,
  end: text.length,
});

/**
 * Returns whether the text is a pasted number with a grouping separator, such as "1,234", which
 * must not become 1.234. If the user has typed the separator instead, the caret is right behind it.
 */
function isPastedThousands({ text, start }: TextFieldValue): boolean {
  const at = text.indexOf(numberSymbols().groupingSeparator);
  return (
    at > 0 &&
    start !== at + 1 &&
    /^[+-]?[1-9]\d{0,2}$/.test(text.slice(0, at)) &&
    text.length === at + 4
  );
}

/**
 * Returns a function that filters the edits of an amount field: it gets the field before and after
 * an edit, and returns what to show. Replaces any decimal separator with the one of the device, and
 * rejects edits that don't result in a number.
 */
export const decimalAmountInputFormatter =
  ({ maxFractionDigits, keepLeadingSeparator = true, allowSign = false }: AmountInputRules) =>
  (previous: TextFieldValue, typed: TextFieldValue): TextFieldValue => {
    const next = { ...typed, text: toAsciiDigits(typed.text) };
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
