import { tryParseDecimal } from '@/lib/decimal';
import {
  decimalAmountInputFormatter,
  type EditValue,
  localizeDecimalPoint,
  stripNumberGrouping,
  withPlainDigits,
} from '@/lib/numbers';

/** The signs that keep figures in order where people read from the right. */
const UNSEEN = /\p{Cf}/gu;
const CURRENCY = /^\p{Sc}|\p{Sc}$/gu;

/** One letter may mean thousands, and figures before the letters belong to the number. */
const OTHER_UNIT = /\s+[A-Z][A-Z\d]{1,9}$/;

/** Spaces can group thousands; anywhere else they part two numbers. */
const SPACED = /^[1-9]\d{0,2}(?:\s\d{3})+(?:[.,٫]\d*)?$/;

/** Whatever the unit is called: 1INCH and 1000SATS begin like a number. That of the coin 4 is one. */
const withoutUnit = (text: string, unit: string) =>
  /\D/.test(unit) && text.toUpperCase().endsWith(unit.toUpperCase())
    ? text.slice(0, -unit.length)
    : text.replace(OTHER_UNIT, '');

/** "$1,234.50" or "1,234.50 USDT", as it is copied from a page, is written as the field writes it. */
function withoutGrouping(edit: EditValue, unit: string): EditValue {
  const copied = edit.text.replace(UNSEEN, '').trim();
  const number = withoutUnit(copied, unit).trim().replace(CURRENCY, '').trim();
  const text = SPACED.test(withPlainDigits(number)) ? number.replace(/\s/g, '') : number;
  const plain = stripNumberGrouping(text);
  const shown = tryParseDecimal(plain) ? localizeDecimalPoint(plain) : text;
  return shown === edit.text ? edit : { text: shown, start: shown.length, end: shown.length };
}

/**
 * 007 is 7, and a pasted 12.5 is 12. A point that is typed stays for the moment: without it the next
 * digit would make 125 of it.
 */
function wholeNumber({ text, start, end }: EditValue, isOneKey: boolean): EditValue {
  const [zeros = ''] = /^0+(?=\d)/.exec(text) ?? [];
  const kept = text.slice(zeros.length).replace(isOneKey ? '' : /\D$/, '');
  const caret = (place: number) => Math.min(Math.max(0, place - zeros.length), kept.length);
  return { text: kept, start: caret(start), end: caret(end) };
}

/**
 * What an amount field shows after an edit. A refused one leaves the text and the caret as they
 * were. `isOneKey`: a separator that is typed starts the fraction; in a pasted text it may group.
 */
export function editAmount(
  previous: string,
  typed: EditValue,
  isOneKey: boolean,
  decimals: number,
  unit = '',
): EditValue {
  const caret = Math.max(0, previous.length - (typed.text.length - typed.end));
  const next = decimalAmountInputFormatter({ maxFractionDigits: decimals })(
    { text: previous, start: caret, end: caret },
    isOneKey ? typed : withoutGrouping(typed, unit),
  );
  return decimals === 0 ? wholeNumber(next, isOneKey) : next;
}
