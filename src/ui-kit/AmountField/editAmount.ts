import { tryParseDecimal } from '@/lib/decimal';
import {
  decimalAmountInputFormatter,
  type EditValue,
  localizeDecimalPoint,
  stripNumberGrouping,
} from '@/lib/numbers';

/** $ before or behind a number, and USDT behind it. One letter may mean thousands. */
const CURRENCY = /^\p{Sc}|(?:\p{Sc}|(?<=\d)[A-Z][A-Z\d]{1,9})$/gu;

/** Spaces, and the unseen signs that keep figures in order where people read from the right. */
const UNSEEN = /[\s\p{Cf}]/gu;

/** "$1,234.50" or "1,234.50 USDT", as it is copied from a page, is written as the field writes it. */
function withoutGrouping(edit: EditValue): EditValue {
  const text = edit.text.replace(UNSEEN, '').replace(CURRENCY, '');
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
): EditValue {
  const caret = Math.max(0, previous.length - (typed.text.length - typed.end));
  const next = decimalAmountInputFormatter({ maxFractionDigits: decimals })(
    { text: previous, start: caret, end: caret },
    isOneKey ? typed : withoutGrouping(typed),
  );
  return decimals === 0 ? wholeNumber(next, isOneKey) : next;
}
