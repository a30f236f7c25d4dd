/*
 * Checks how typed or pasted numbers are read, from the edits of an amount field to the parsed
 * value. Small helpers turn marked strings into field values and back, so a row covers both the
 * text and the caret. Separators are shared module state, so tests that need other ones set them
 * first, and the defaults return after each test.
 */
import { afterEach, describe, expect, test } from 'vitest';
import {
  type AmountInputRules,
  decimalAmountInputFormatter,
  groupDigits,
  numberSymbolsOf,
  parseTypedDecimal,
  setNumberSymbols,
  stripNumberGrouping,
  type TextFieldValue,
} from '.';

const german = { decimalSeparator: ',', groupingSeparator: '.' };
afterEach(() => setNumberSymbols({}));

/** `|` marks the caret. */
function fieldFromText(marked: string): TextFieldValue {
  // Without a marker the caret is at the end, as after typing or pasting.
  const start = marked.includes('|') ? marked.indexOf('|') : marked.length;
  return { text: marked.replace('|', ''), start, end: start };
}
/**
 * The marker is left out at the end of the text, so an expected "12" also says that the caret is
 * behind the 2.
 */
const textFromField = ({ text, start }: TextFieldValue) =>
  start === text.length ? text : `${text.slice(0, start)}|${text.slice(start)}`;

const textAfterEdit = (rules: Partial<AmountInputRules>, before: string, after: string) =>
  textFromField(
    decimalAmountInputFormatter({ maxFractionDigits: 8, ...rules })(
      fieldFromText(before),
      fieldFromText(after),
    ),
  );

// A rejected edit shows the text before it, as in the rows that stay at 7. In "1,|234" the caret
// is right behind the comma, so it counts as typed and becomes a decimal point.
describe('the amount field', () => {
  test.each([
    ['12', '', ''],
    ['12', '1|2', '1|2'],
    ['', '.5', '.5'],
    ['', '12.345678901', '12.34567890'],
    ['7', '1.2.3', '7'],
    ['7', '1e5', '7'],
    ['7', ' 1', '7'],
    ['7', '1,000.5', '7'],
    ['7', '-3', '7'],
    ['1', '1,', '1.'],
    ['1234', '1,|234', '1.234'],
    ['', '٫5', '.5'],
    ['', '۱۲٫۵', '12.5'],
    ['12', '1٣|2', '13|2'],
  ])('when %j is edited to %j, shows %j', (before, after, expected) => {
    expect(textAfterEdit({}, before, after)).toBe(expected);
  });

  // With no decimals allowed, "12." still passes because its fraction is empty, and "12.5" is cut
  // back to "12.".
  test.each([
    [{ maxFractionDigits: 2 }, '3.14', '3.141', '3.14'],
    [{ maxFractionDigits: 0 }, '12', '12.', '12.'],
    [{ maxFractionDigits: 0 }, '12.', '12.5', '12.'],
    [{ keepLeadingSeparator: false }, '', ',', '0.'],
    [{ keepLeadingSeparator: false }, '', '.5', '0.'],
    [{ allowSign: true }, '', '-3', '-3'],
    [{ allowSign: true }, '', '+', '+'],
    [{ allowSign: true }, '-', '--1', '-'],
  ])('with %o, when %j is edited to %j, shows %j', (rules, before, after, expected) => {
    expect(textAfterEdit(rules, before, after)).toBe(expected);
  });

  test('replaces a typed separator with the one of the device', () => {
    setNumberSymbols(german);
    expect(textAfterEdit({}, '1', '1.')).toBe('1,');
    expect(textAfterEdit({}, '', '1.5')).toBe('1,5');
    // The text already has the separator of the device, so the caret keeps its place.
    expect(textAfterEdit({}, '1', '1,|5')).toBe('1,|5');
  });

  test('never turns pasted thousands into a fraction', () => {
    expect(textAfterEdit({}, '', '1,234')).toBe('');
    expect(textAfterEdit({}, '1234', '1,234')).toBe('1234');
    // A group can't start with 0, so this comma can only be a decimal separator.
    expect(textAfterEdit({}, '', '0,123')).toBe('0.123');
    setNumberSymbols(german);
    expect(textAfterEdit({}, '', '1.234')).toBe('');
    expect(textAfterEdit({}, '', '1.234,56')).toBe('');
    expect(textAfterEdit({}, '', '0.123')).toBe('0,123');
  });
});

// "1,5" isn't a valid group, so the comma stays and parsing fails instead of giving 15.
test.each([
  ['1,234.5', '1234.5'],
  ['12,34,567.8', '1234567.8'],
  ['-1,234', '-1234'],
  ['.5', '0.5'],
  ['12.', '12'],
  ['۱۲۳', '123'],
  ['1,5', null],
  ['0,123', null],
  ['1.234,56', null],
  ['', null],
  ['--', null],
])('reads %j as %s', (typed, value) => {
  expect(parseTypedDecimal(typed)?.toString() ?? null).toBe(value);
});

// In "1,000,5" the first comma becomes the point and the second one stays, so the result is still
// no number.
test.each([
  ['1.234,5', '1234.5'],
  ['1,5', '1.5'],
  ['1.5', '1.5'],
  ['0.123', '0.123'],
  ['1,000,5', '1.000,5'],
])('with a comma as decimal separator, converts %j to %s', (typed, expected) => {
  setNumberSymbols(german);
  expect(stripNumberGrouping(typed)).toBe(expected);
});

// The tag ends at the first character that doesn't fit, so "de_DE" is read as "de". "C" is too
// short and falls back to English.
test.each([
  ['en-US', '.', ','],
  ['de-DE', ',', '.'],
  ['es-ES', ',', '.'],
  ['fa-IR', '.', ','],
  ['de-DE@posix', ',', '.'],
  ['de_DE', ',', '.'],
  ['C', '.', ','],
])(
  '%s uses the decimal separator %s and the grouping separator %s',
  (locale, decimalSeparator, groupingSeparator) => {
    expect(numberSymbolsOf(locale)).toEqual({ decimalSeparator, groupingSeparator });
  },
);

test('ignores the separators for Persian digits, which the app does not write', () => {
  setNumberSymbols({ decimalSeparator: '٫', groupingSeparator: '٬' });
  expect(groupDigits('83590.40')).toBe('83,590.40');
});

// The default grouping comma would equal the decimal comma, so it gives way to a point.
test('groups with points if the device specifies only a decimal comma', () => {
  setNumberSymbols({ decimalSeparator: ',' });
  expect(parseTypedDecimal('1.234,5')?.toString()).toBe('1234.5');
});
