import { afterEach, describe, expect, test } from 'vitest';
import { setNumberSymbols } from '@/lib/numbers';
import { editAmount } from './editAmount';

afterEach(() => setNumberSymbols({}));

/** `|` is the caret. */
function edited(before: string, after: string, isOneKey: boolean, decimals = 8) {
  const caret = after.includes('|') ? after.indexOf('|') : after.length;
  const typed = { text: after.replace('|', ''), start: caret, end: caret };
  const { text, start } = editAmount(before, typed, isOneKey, decimals);
  return start === text.length ? text : `${text.slice(0, start)}|${text.slice(start)}`;
}

describe('a pasted text keeps its value', () => {
  test.each([
    [' 1,234.50 ', '1234.50'],
    ['1,234', '1234'],
    ['$1,234.56', '1234.56'],
    ['1234.56 USDT', '1234.56'],
    ['0.5 €', '0.5'],
    ['\u20661,234.56 USDT\u2069', '1234.56'],
    ['۱٬۲۳۴٫۵', '1234.5'],
    ['1 234 567.8', '1234567.8'],
    ['0,5', '0.5'],
    ['1.5', '1.5'],
    ['1.234,56', '1234.56'],
    ['12。5', '12.5'],
    ['1/2', ''],
    ['-5', ''],
    ['1e5', ''],
    ['1.5K', ''],
  ])('%j where thousands have commas', (pasted, shown) => {
    expect(edited('', pasted, false)).toBe(shown);
  });

  test.each([
    ['1.234,50', '1234,50'],
    ['1.234', ''],
    ['1.234.567', '1234567'],
    ['1\u00a0234,5', '1234,5'],
    ['0.5', '0,5'],
    ['1,234.50', '1234,50'],
  ])('%j where thousands have points', (pasted, shown) => {
    setNumberSymbols({ decimalSeparator: ',', groupingSeparator: '.' });
    expect(edited('', pasted, false)).toBe(shown);
  });
});

describe('a pasted unit is no part of the number', () => {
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
  ])('%j in %s', (pasted, unit, shown) => {
    const typed = { text: pasted, start: pasted.length, end: pasted.length };
    expect(editAmount('', typed, false, 8, unit).text).toBe(shown);
  });
});

test.each([
  ['', '12.5', false, '12'],
  ['', '007', false, '7'],
  ['0', '07', true, '7'],
  ['12', '12.', true, '12.'],
  ['12.', '12.5', true, '12.'],
  ['10', '|0', true, '|0'],
])('whole numbers are put right at once: %j edited to %j', (before, after, isOneKey, shown) => {
  expect(edited(before, after, isOneKey, 0)).toBe(shown);
});

test.each([
  ['0。05', '0.05'],
  ['12．5', '12.5'],
  ['۱۲/۵', '12.5'],
  ['85，000', '85000'],
  ['0·05', '0'],
])('typed key by key, %j shows %j', (keys, shown) => {
  const type = (text: string, key: string) => edited(text, text + key, true);
  expect(Array.from(keys).reduce(type, '')).toBe(shown);
});

test.each([
  ['1234', '1,|234', true, '1.234'],
  ['1234', '12x|34', true, '12|34'],
  ['12.5', '1|.5', false, '1|.5'],
])('%j edited to %j', (before, after, isOneKey, shown) => {
  expect(edited(before, after, isOneKey)).toBe(shown);
});
