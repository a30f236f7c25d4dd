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
const OTHER_POINT = /[。．｡]/;

/**
 * Decimal separators of all keyboards; in Persian, 12/5 means 12.5. If one were dropped, 0，05 would
 * become 5. Only for typed text: in copied text they may group thousands, or separate two numbers.
 */
const TYPED_POINT = /[.,٫。．｡，、،·/]/;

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
function isUnclear(number: string, decimals: number): boolean {
  const [, sign] = /^[1-9]\d{0,2}([.,])\d{3}[.,]?$/.exec(number) ?? [];
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  if (!sign || (sign === decimalSeparator && (sign === '.' || decimals > 2))) return false;
  return (sign === groupingSeparator) !== (sign === ',');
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
function readCopied(edit: TextFieldValue, decimals: number, unit: string): TextFieldValue | null {
  const copied = toAsciiDigits(removeInvisible(edit.text)).trim();
  const number = withoutUnit(copied, unit)
    .trim()
    .replace(CURRENCY, '')
    .trim()
    .replace(OTHER_POINT, '.')
    // The field's own 0, after which the text was pasted.
    .replace(/^0+(?=[1-9])/, '');
  if (isUnclear(number, decimals)) return null;
  const ungrouped = GROUPED.test(number) ? number.replace(GROUPING, '') : number;
  const plain = stripNumberGrouping(ungrouped);
  const text = tryParseDecimal(plain) ? localizeDecimalPoint(plain) : ungrouped;
  return text === edit.text ? edit : { text, start: text.length, end: text.length };
}

/**
 * Turns 007 into 7, and a pasted 12.5 into 12. A typed point stays at first: without it, the next
 * digit would make 125.
 */
function wholeNumber({ text, start, end }: TextFieldValue, isTyped: boolean): TextFieldValue {
  const [zeros = ''] = /^0+(?=\d)/.exec(text) ?? [];
  const kept = text.slice(zeros.length).replace(isTyped ? '' : /\D$/, '');
  const caret = (place: number) => Math.min(Math.max(0, place - zeros.length), kept.length);
  return { text: kept, start: caret(start), end: caret(end) };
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
  let same = 0;
  while (same < from && text[same] === previous[same]) same++;
  return end - same > 1;
}

interface AmountEdit extends TextFieldValue {
  /** Whether the edit was rejected, because the text is no number or could be two. */
  readonly isRefused: boolean;
}

/**
 * Returns the text of an amount field after an edit. A rejected edit leaves the text and the
 * selection unchanged: otherwise the next keys would be added to the number that they should
 * replace. With `isTyped` a separator starts the fraction; in text that was inserted as a whole it
 * may group thousands.
 */
export function applyAmountEdit(
  previous: string,
  typed: Edit,
  isTyped: boolean,
  decimals: number,
  unit = '',
): AmountEdit {
  const caret = Math.max(0, previous.length - (typed.text.length - typed.end));
  const before = { text: previous, start: Math.min(typed.from, caret), end: caret };
  const edit = isTyped
    ? { ...typed, text: typed.text.replace(TYPED_POINT, numberSymbols().decimalSeparator) }
    : readCopied(typed, decimals, unit);
  const filter = decimalAmountInputFormatter({ maxFractionDigits: decimals });
  const next = edit ? filter(before, edit) : before;
  if (next === before) return { ...before, isRefused: true };
  return { ...(decimals === 0 ? wholeNumber(next, isTyped) : next), isRefused: false };
}
