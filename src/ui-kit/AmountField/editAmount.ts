import { tryParseDecimal } from '@/lib/decimal';
import {
  decimalAmountInputFormatter,
  type EditValue,
  localizeDecimalPoint,
  numberSymbols,
  stripNumberGrouping,
  withPlainDigits,
} from '@/lib/numbers';
import { withoutUnseen } from '@/lib/text/withoutUnseen';

const CURRENCY = /^\p{Sc}|\p{Sc}$/gu;

/** One letter may mean thousands, and figures before the letters belong to the number. */
const OTHER_UNIT = /\s+[A-Z][A-Z\d]{1,9}$/;

/** The full stops of Chinese keyboards. */
const OTHER_POINT = /[。．｡]/;

/**
 * Points and commas, and what other keyboards have in their place; Persians write 12/5. Dropped, it
 * would make 5 of 0，05. In a copied text it may group thousands, or part two numbers.
 */
const TYPED_POINT = /[.,٫。．｡，、،·/]/;

/**
 * Spaces, apostrophes and Chinese commas can group thousands; anywhere else they part two numbers. So
 * can a point or a comma, when the other one comes behind: 1,234.50 is the same on every device.
 */
const GROUPED =
  /^[1-9]\d{0,2}(?:(?:[\s'’，]\d{3})+(?:[.,٫]\d*)?|(?:,\d{3})+\.\d+|(?:\.\d{3})+,\d+)$/;
const GROUPING = /[\s'’，]|[.,](?=.*[.,])/g;

/**
 * 1.234 is a thousand in German and a bit more than one in English, which most pages about coins are
 * in. It is clear where it means the same in both, and 1,234 where fractions have a comma and can be so long.
 */
function isUnclear(number: string, decimals: number): boolean {
  const [, sign] = /^[1-9]\d{0,2}([.,])\d{3}[.,]?$/.exec(number) ?? [];
  const { decimalSeparator, groupingSeparator } = numberSymbols();
  if (!sign || (sign === decimalSeparator && (sign === '.' || decimals > 2))) return false;
  return (sign === groupingSeparator) !== (sign === ',');
}

/** Whatever the unit is called: 1INCH and 1000SATS begin like a number. That of the coin 4 is one. */
const withoutUnit = (text: string, unit: string) =>
  /\D/.test(unit) && text.toUpperCase().endsWith(unit.toUpperCase())
    ? text.slice(0, -unit.length)
    : text.replace(OTHER_UNIT, '');

/**
 * "$1,234.50" or "1,234.50 USDT", as it is copied from a page, is written as the field writes it; null
 * where it could be two numbers.
 */
function readCopied(edit: EditValue, decimals: number, unit: string): EditValue | null {
  const copied = withPlainDigits(withoutUnseen(edit.text)).trim();
  const number = withoutUnit(copied, unit)
    .trim()
    .replace(CURRENCY, '')
    .trim()
    .replace(OTHER_POINT, '.')
    // The field's own 0, which it was put behind.
    .replace(/^0+(?=[1-9])/, '');
  if (isUnclear(number, decimals)) return null;
  const ungrouped = GROUPED.test(number) ? number.replace(GROUPING, '') : number;
  const plain = stripNumberGrouping(ungrouped);
  const text = tryParseDecimal(plain) ? localizeDecimalPoint(plain) : ungrouped;
  return text === edit.text ? edit : { text, start: text.length, end: text.length };
}

/**
 * 007 is 7, and a pasted 12.5 is 12. A point that is typed stays for the moment: without it the next
 * digit would make 125 of it.
 */
function wholeNumber({ text, start, end }: EditValue, isTyped: boolean): EditValue {
  const [zeros = ''] = /^0+(?=\d)/.exec(text) ?? [];
  const kept = text.slice(zeros.length).replace(isTyped ? '' : /\D$/, '');
  const caret = (place: number) => Math.min(Math.max(0, place - zeros.length), kept.length);
  return { text: kept, start: caret(start), end: caret(end) };
}

interface Edit extends EditValue {
  /** It begins here at the latest: what is pasted may begin like what it replaces. */
  readonly from: number;
}

/** More than one key gives: pasted, dropped, said, or put in whole by an input method. */
export function isPutInWhole(previous: string, { text, end, from }: Edit): boolean {
  let same = 0;
  while (same < from && text[same] === previous[same]) same++;
  return end - same > 1;
}

interface AmountEdit extends EditValue {
  /** What was put in is no number, or could be two. */
  readonly isRefused: boolean;
}

/**
 * What an amount field shows after an edit. A refused one leaves the text and the selection as they were: else
 * what is typed next would be added to the number that it was to replace.
 * `isTyped`: a separator that is typed starts the fraction; in a text that comes whole it may group.
 */
export function editAmount(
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
