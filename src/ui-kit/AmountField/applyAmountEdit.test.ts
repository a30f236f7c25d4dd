import { afterEach, describe, expect, test } from 'vitest';
import { setNumberSymbols } from '@/lib/numbers';
import { applyAmountEdit, isBulkInsert } from './applyAmountEdit';

afterEach(() => setNumberSymbols({}));

/** `|` marks the caret. */
function edited(before: string, after: string, decimals = 8) {
  const caret = after.includes('|') ? after.indexOf('|') : after.length;
  const typed = { text: after.replace('|', ''), start: caret, end: caret, from: caret };
  const { text, start } = applyAmountEdit(before, typed, !isBulkInsert(before, typed), decimals);
  return start === text.length ? text : `${text.slice(0, start)}|${text.slice(start)}`;
}

const DEVICES = {
  'en, zh, fa, km': ['.', ','],
  'de, es, it, id, vi': [',', '.'],
  'ru, fr': [',', '\u00a0'],
  'de-CH': ['.', '’'],
} as const;

function setNumberFormatOf(device: keyof typeof DEVICES) {
  const [decimalSeparator, groupingSeparator] = DEVICES[device];
  setNumberSymbols({ decimalSeparator, groupingSeparator });
}

/**
 * Expected results for pasted text. "" if the text is rejected, because it could be two numbers, or
 * none.
 */
describe('keeps the value of a pasted text', () => {
  test.each([
    // pasted text, then the result in en, de, ru and de-CH
    ['1.5', '1.5', '1,5', '1,5', '1.5'],
    ['0,5', '0.5', '0,5', '0,5', '0.5'],
    ['0.123', '0.123', '0,123', '0,123', '0.123'],
    ['1,234', '1234', '1,234', '1,234', ''],
    ['1.234', '1.234', '', '1,234', '1.234'],
    ['12.345,', '', '', '', ''],
    ['1.234.567', '', '1234567', '', ''],
    ['1,234.50', '1234.50', '1234,50', '1234,50', '1234.50'],
    ['1.234,56', '1234.56', '1234,56', '1234,56', '1234.56'],
    ['1234,567', '1234.567', '1234,567', '1234,567', '1234.567'],
    ['1’234.50', '1234.50', '1234,50', '1234,50', '1234.50'],
    ["1'234", '1234', '1234', '1234', '1234'],
    ['1\u202f234,5', '1234.5', '1234,5', '1234,5', '1234.5'],
    ['1，234', '1234', '1234', '1234', '1234'],
  ])('%j in en, de, ru and de-CH', (copied, ...expected) => {
    const devices = Object.keys(DEVICES) as (keyof typeof DEVICES)[];
    const pasted = devices.map((device) => {
      setNumberFormatOf(device);
      return edited('', copied);
    });
    expect(pasted).toEqual(expected);
  });

  test("doesn't read 82,100 as a fraction in a field with two decimals", () => {
    setNumberFormatOf('de, es, it, id, vi');
    expect([edited('', '82,100', 2), edited('', '82,100', 3)]).toEqual(['', '82,100']);
  });

  test.each([
    [' 1,234.50 ', '1234.50'],
    ['1,23,456.78', '123456.78'],
    ['$1,234.56', '1234.56'],
    ['1234.56 USDT', '1234.56'],
    ['0.5 €', '0.5'],
    ['\u20661,234.56 USDT\u2069', '1234.56'],
    ['۱٬۲۳۴٫۵', '1234.5'],
    ['១២.៥', '12.5'],
    ['１２．５', '12.5'],
    ['12。5', '12.5'],
    ['12，5', ''],
    ['۱۲/۵', ''],
    ['12 5', ''],
    ['-5', ''],
    ['1e5', ''],
    ['1.5K', ''],
  ])('%j', (copied, expected) => {
    expect(edited('', copied)).toBe(expected);
  });

  test.each([
    ['0', '01,234', '1234'],
    ['0', '00.5', '00.5'],
    ['1234', '1,234', '1234'],
    ['12.', '12.x5', '12.'],
    ['15', '12.5|5', '12.5|5'],
  ])('%j, edited to %j, becomes %j', (before, after, expected) => {
    expect(edited(before, after)).toBe(expected);
  });
});

describe('removes the unit from a pasted number', () => {
  test.each([
    ['100 1INCH', '1INCH', '100'],
    ['5 1000SATS', '1000SATS', '5'],
    ['100USDT', 'USDT', '100'],
    ['0.5 btc', 'BTC', '0.5'],
    ['64,250.18 USDT', '', '64250.18'],
    ['1 234 USDT', 'USDT', '1234'],
    ['20x', 'X', '20'],
    ['1234', '4', '1234'],
    ['100 1INCH', '', ''],
    ['1 234K', 'BTC', ''],
    ['10K USDT', 'USDT', ''],
    ['10KUSDT', 'USDT', ''],
    ['1.5 M', 'USDT', ''],
    ['1E5', 'USDT', ''],
    ['5 10', 'USDT', ''],
    ['USDT', 'USDT', ''],
  ])('%j in %s', (pasted, unit, expected) => {
    const { length } = pasted;
    const typed = { text: pasted, start: length, end: length, from: 0 };
    expect(applyAmountEdit('', typed, !isBulkInsert('', typed), 8, unit).text).toBe(expected);
  });
});

test.each([
  ['', '12.5', '12'],
  ['', '007', '7'],
  ['0', '07', '7'],
  ['12', '12.', '12.'],
  ['12.', '12.5', '12.'],
  ['12.', '12.abc', '12.'],
  ['10', '|0', '|0'],
])(
  'corrects whole numbers immediately: %j, edited to %j, becomes %j',
  (before, after, expected) => {
    expect(edited(before, after, 0)).toBe(expected);
  },
);

/** Dropping a character must not join the digits around it to another number. */
describe('accepts numbers that are typed key by key', () => {
  const typeAll = (keys: string) =>
    Array.from(keys).reduce((text, key) => edited(text, text + key), '');

  test.each([
    ['0。05', '0.05'],
    ['12．5', '12.5'],
    ['0，05', '0.05'],
    ['0、05', '0.05'],
    ['0·05', '0.05'],
    ['０。０５', '0.05'],
    ['۱۲٫۵', '12.5'],
    ['۱۲/۵', '12.5'],
    ['۱۲،۵', '12.5'],
    ['១២,៥', '12.5'],
    ['1 234', '1234'],
    ["1'234", '1234'],
    ['۱٬۲۳۴', '1234'],
    ['1.5.', '1.5'],
    // A user who finds a 0 in the field and types 5 means 5.
    ['05', '05'],
  ])('displays %j as %j', (keys, expected) => {
    expect(typeAll(keys)).toBe(expected);
  });

  test.each(['0.05', '0,05', '0。05'])(
    'displays %j with a comma if the device uses decimal commas',
    (keys) => {
      setNumberFormatOf('de, es, it, id, vi');
      expect(typeAll(keys)).toBe('0,05');
    },
  );
});

test.each([
  ['1234', '1,|234', '1.|234'],
  ['1234', '1。|234', '1.|234'],
  ['1234', '12x|34', '12|34'],
  ['12.5', '1|.5', '1|.5'],
  ['12.5', '12|5', '12|5'],
  ['1234.5', '7|', '7'],
])('keeps the caret in place: %j, edited to %j, becomes %j', (before, after, expected) => {
  expect(edited(before, after)).toBe(expected);
});
