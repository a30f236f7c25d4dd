import { tryParseDecimal } from '@/lib/decimal';
import {
  decimalAmountInputFormatter,
  localizeDecimalPoint,
  numberSymbols,
  stripNumberGrouping,
  type TextFieldValue,
  toAsciiDigits,
} from '@/lib/numbers';
import { removeInvisible } from '@/lib/text/removeInvisible';

const CURRENCY = /^\p{Sc}|\p{Sc}$/gu;

/**
 * Any unit after a number. A single letter isn't a unit, because it may mean thousands, and digits
 * before the letters belong to the number.
 */
const OTHER_UNIT = /\s+[A-Z][A-Z\d]{1,9}$/;

/** Full stops of Chinese keyboards. */
const CHINESE_FULL_STOP = /[。．｡]/;

/**
 * Decimal separators of all keyboards; in Persian, 12/5 means 12.5. Each must become the device's
 * separator: without it, 0，05 would be read as 5. Only for typed text: in copied text these
 * characters may group thousands, or separate two numbers.
 */
const TYPED_DECIMAL_SEPARATOR = /[.,٫。．｡，、،·/]/;

/**
 * Spaces, apostrophes and Chinese commas can group thousands; anywhere else they separate two
 * numbers. The same applies to a point or comma if the other one follows: 1,234.50 means the same
 * on every device.
 */
const GROUPED =
  /^[1-9]\d{0,2}(?:(?:[\s'’，]\d{3})+(?:[.,٫]\d*)?|(?:,\d{3})+\.\d+|(?:\.\d{3})+,\d+)$/;
const GROUPING = /[\s'’，]|[.,](?=.*[.,])/g;

/**
 * Returns whether a copied number is ambiguous. 1.234 is over a thousand in German, but just over
 * one in English, the language of most pages about coins. A number is clear if English and the
 * device's language read it the same way. So is 1,234 if the device uses decimal commas and the
 * field accepts three decimals.
 */
function isAmbiguous(number: string, decimals: number): boolean {
  const [, separator] = /^[1-9]\d{0,2}([.,])\d{3}[.,]?$/.exec(number) ?? [];
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  if (!separator || (separator === decimalSeparator && (separator === '.' || decimals > 2)))
    return false;
  return (separator === groupingSeparator) !== (separator === ',');
}

/**
 * Removes the field's unit even if it begins like a number, as 1INCH and 1000SATS do. The unit of
 * the coin "4" stays, because it can't be told from a number.
 */
const withoutUnit = (text: string, unit: string) =>
  /\D/.test(unit) && text.toUpperCase().endsWith(unit.toUpperCase())
    ? text.slice(0, -unit.length)
    : text.replace(OTHER_UNIT, '');

/**
 * Converts copied text such as "$1,234.50" or "1,234.50 USDT" to the field's format. Returns null
 * if it could be two different numbers.
 */
function parseCopied(edit: TextFieldValue, decimals: number, unit: string): TextFieldValue | null {
  const copied = toAsciiDigits(removeInvisible(edit.text)).trim();
  const number = withoutUnit(copied, unit)
    .trim()
    .replace(CURRENCY, '')
    .trim()
    .replace(CHINESE_FULL_STOP, '.')
    // The field's own 0, after which the text was pasted.
    .replace(/^0+(?=[1-9])/, '');
  if (isAmbiguous(number, decimals)) return null;
  const ungrouped = GROUPED.test(number) ? number.replace(GROUPING, '') : number;
  const plain = stripNumberGrouping(ungrouped);
  const text = tryParseDecimal(plain) ? localizeDecimalPoint(plain) : ungrouped;
  return text === edit.text ? edit : { text, start: text.length, end: text.length };
}

/**
 * Turns 007 into 7, and a pasted 12.5 into 12. A typed point stays at first: without it, the next
 * digit would make 125.
 */
function toWholeNumber({ text, start, end }: TextFieldValue, isTyped: boolean): TextFieldValue {
  const [zeros = ''] = /^0+(?=\d)/.exec(text) ?? [];
  const digits = text.slice(zeros.length).replace(isTyped ? '' : /\D$/, '');
  const moveCaret = (position: number) =>
    Math.min(Math.max(0, position - zeros.length), digits.length);
  return { text: digits, start: moveCaret(start), end: moveCaret(end) };
}

interface Edit extends TextFieldValue {
  /**
   * Latest possible start of the edit. Comparing the texts isn't enough, because a pasted text may
   * begin like the one that it replaces.
   */
  readonly from: number;
}

/**
 * Returns whether more was inserted than a single key can type: text that was pasted, dropped or
 * dictated, or that an input method inserted as a whole.
 */
export function isBulkInsert(previous: string, { text, end, from }: Edit): boolean {
  let commonLength = 0;
  while (commonLength < from && text[commonLength] === previous[commonLength]) commonLength++;
  return end - commonLength > 1;
}

interface AmountEdit extends TextFieldValue {
  /** Whether the edit was rejected, because the text is no number or could be two. */
  readonly isRejected: boolean;
}

/**
 * Returns the text of an amount field after an edit. A rejected edit leaves the text and the
 * selection unchanged: otherwise the next keys would be added to the number that they should
 * replace. With `isTyped` a separator starts the fraction; in text that was inserted as a whole it
 * may group thousands.
 */
export function applyAmountEdit(
  previous: string,
  edit: Edit,
  isTyped: boolean,
  decimals: number,
  unit = '',
): AmountEdit {
  const caret = Math.max(0, previous.length - (edit.text.length - edit.end));
  const before = { text: previous, start: Math.min(edit.from, caret), end: caret };
  const normalizedEdit = isTyped
    ? {
        ...edit,
        text: edit.text.replace(TYPED_DECIMAL_SEPARATOR, numberSymbols().decimalSeparator),
      }
    : parseCopied(edit, decimals, unit);
  const filter = decimalAmountInputFormatter({ maxFractionDigits: decimals });
  const next = normalizedEdit ? filter(before, normalizedEdit) : before;
  if (next === before) return { ...before, isRejected: true };
  return { ...(decimals === 0 ? toWholeNumber(next, isTyped) : next), isRejected: false };
}
