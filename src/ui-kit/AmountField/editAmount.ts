import { tryParseDecimal } from '@/lib/decimal';
import {
  decimalAmountInputFormatter,
  type EditValue,
  localizeDecimalPoint,
  stripNumberGrouping,
} from '@/lib/numbers';

/** 1,234.50 with its separators, as it is copied from a page, is written as the field writes it. */
function withoutGrouping(edit: EditValue): EditValue {
  const text = edit.text.replace(/\s/g, '');
  const plain = stripNumberGrouping(text);
  const shown = tryParseDecimal(plain) ? localizeDecimalPoint(plain) : text;
  return shown === edit.text ? edit : { text: shown, start: shown.length, end: shown.length };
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
  return decimalAmountInputFormatter({ maxFractionDigits: decimals })(
    { text: previous, start: caret, end: caret },
    isOneKey ? typed : withoutGrouping(typed),
  );
}
