import { tryParseDecimal } from '@/lib/decimal';
import {
  decimalAmountInputFormatter,
  type EditValue,
  localizeDecimalPoint,
  numberSymbols,
  stripNumberGrouping,
  withPlainDigits,
} from '@/lib/numbers';

/** The signs that keep figures in order where people read from the right. */
const UNSEEN = /\p{Cf}/gu;
const CURRENCY = /^\p{Sc}|\p{Sc}$/gu;

/** One letter may mean thousands, and figures before the letters belong to the number. */
const OTHER_UNIT = /\s+[A-Z][A-Z\d]{1,9}$/;

/** The point of Chinese keyboards. Their comma is none: it groups thousands, and may be dropped. */
const OTHER_POINT = /[。．]/;
/** Persians write 12/5; in a pasted text it may be a date, or a half. */
const TYPED_POINT = /[。．/]/;

/**
 * Spaces can group thousands; anywhere else they part two numbers. So can a point or a comma, when
 * the other one comes behind: 1,234.50 is the same on every device.
 */
const GROUPED = /^[1-9]\d{0,2}(?:(?:\s\d{3})+(?:[.,٫]\d*)?|(?:,\d{3})+\.\d+|(?:\.\d{3})+,\d+)$/;

/** Where points group thousands, 1.234 may still come from a page on which it is a fraction. */
const isUnclear = (number: string) =>
  numberSymbols().groupingSeparator === '.' && /^[1-9]\d{0,2}\.\d{3},?$/.test(number);

/** Whatever the unit is called: 1INCH and 1000SATS begin like a number. That of the coin 4 is one. */
const withoutUnit = (text: string, unit: string) =>
  /\D/.test(unit) && text.toUpperCase().endsWith(unit.toUpperCase())
    ? text.slice(0, -unit.length)
    : text.replace(OTHER_UNIT, '');

/** "$1,234.50" or "1,234.50 USDT", as it is copied from a page, is written as the field writes it. */
function withoutGrouping(edit: EditValue, unit: string): EditValue {
  const copied = edit.text.replace(UNSEEN, '').trim();
  const number = withoutUnit(copied, unit).trim().replace(CURRENCY, '').trim();
  const isGrouped = GROUPED.test(withPlainDigits(number));
  const text = isGrouped ? number.replace(/\s|[.,](?=.*[.,])/g, '') : number;
  const plain = stripNumberGrouping(text);
  const shown = tryParseDecimal(plain) && !isUnclear(text) ? localizeDecimalPoint(plain) : text;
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

interface AmountEdit extends EditValue {
  readonly isRefused: boolean;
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
): AmountEdit {
  const caret = Math.max(0, previous.length - (typed.text.length - typed.end));
  const before = { text: previous, start: caret, end: caret };
  const text = typed.text.replace(isOneKey ? TYPED_POINT : OTHER_POINT, '.');
  const edit = { ...typed, text };
  const next = decimalAmountInputFormatter({ maxFractionDigits: decimals })(
    before,
    isOneKey ? edit : withoutGrouping(edit, unit),
  );
  // Where the sign after a 0 was refused, the next digits would make 5 of 0.05.
  const isBehindZero = isOneKey && decimals > 0 && previous === '0' && /^0\d/.test(next.text);
  const shown = isBehindZero ? before : next;
  return {
    ...(decimals === 0 ? wholeNumber(shown, isOneKey) : shown),
    isRefused: shown === before,
  };
}
