import { expect, test } from 'vitest';
import { Decimal, decimalSetScale, divideDecimals, toDecimalOrZero, tryParseDecimal } from '.';

test.each([
  ['0.10', '0.1'],
  ['-.5', '-0.5'],
  ['+12.', '12'],
  ['1.5E-9', '0.0000000015'],
  ['123456789012345678901234.5', '123456789012345678901234.5'],
  [1e-7, '0.0000001'],
  [2n ** 70n, '1180591620717411303424'],
  ['', null],
  ['.', null],
  [' 1', null],
  ['1,5', null],
  ['0x10', null],
  ['Infinity', null],
  ['1e99999', null],
  [Number.NaN, null],
  [null, null],
])('parses %s as %s', (value, text) => {
  expect(tryParseDecimal(value)?.toString() ?? null).toBe(text);
});

test('toDecimalOrZero returns 0 for an invalid number', () => {
  expect(toDecimalOrZero('--').toString()).toBe('0');
});

test('keeps every digit in sums and products of realistic amounts', () => {
  const balance = new Decimal('98765432109.123456789012345678');
  const price = new Decimal('0.000000001234567891');
  expect(balance.times(price).div(price).eq(balance)).toBe(true);
  expect(new Decimal('0.1').plus('0.2').toString()).toBe('0.3');
});

test('truncates quotients, and returns 0 when dividing by zero', () => {
  const third = divideDecimals(new Decimal(2), new Decimal(3));
  expect(decimalSetScale(third, 4).toString()).toBe('0.6666');
  expect(divideDecimals(new Decimal(2), new Decimal(0)).toString()).toBe('0');
});

test.each([
  ['floor', '-1.24', '1.23'],
  ['ceil', '-1.23', '1.24'],
  ['round', '-1.24', '1.24'],
  ['truncate', '-1.23', '1.23'],
] as const)('%s rounds -1.235 to %s and 1.235 to %s', (mode, below, above) => {
  expect(decimalSetScale(new Decimal('-1.235'), 2, mode).toString()).toBe(below);
  expect(decimalSetScale(new Decimal('1.235'), 2, mode).toString()).toBe(above);
});
