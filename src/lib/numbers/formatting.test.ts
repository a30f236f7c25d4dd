/*
 * Pins down the display text of prices, amounts, compact volumes and percentage changes, to the
 * last zero and sign. The tables compare whole strings, so a change in rounding, padding or
 * grouping fails a row. Separators are shared module state: the expected strings assume a decimal
 * point and grouping commas, except in the one test that installs German separators.
 */
import { afterEach, describe, expect, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  formatAmountWithScale,
  formatChangePercent,
  formatCompact,
  formatDecimal,
  formatDecimalGrouped,
  formatDecimalMinMax,
  prefixPlusSign,
  setNumberSymbols,
} from '.';

const german = { decimalSeparator: ',', groupingSeparator: '.' };
// An empty object restores both defaults. Without this, the German separators would leak into the
// percentage table that follows.
afterEach(() => setNumberSymbols({}));

// Truncation is the default, so -0.001 becomes -0.00 and loses its sign, while `floor` moves it
// down to -0.01.
describe('formatDecimal', () => {
  test.each([
    ['1234567.891', 2, {}, '1,234,567.89'],
    ['-1234.5', 2, {}, '-1,234.50'],
    ['-1234.5', 2, { trimZeros: true }, '-1,234.5'],
    ['-123', 0, {}, '-123'],
    ['1234.567', 2, { group: false }, '1234.56'],
    ['0.999', 2, {}, '0.99'],
    ['3', 2, { trimZeros: true }, '3'],
    ['1200', 0, { trimZeros: true }, '1,200'],
    ['-0.001', 2, {}, '0.00'],
    ['-0.001', 2, { mode: 'floor' }, '-0.01'],
    ['-0.019', 2, { mode: 'ceil' }, '-0.01'],
    ['999999.995', 2, { mode: 'round' }, '1,000,000.00'],
    ['-0.125', 2, { mode: 'round' }, '-0.13'],
    ['1e3', 1, {}, '1,000.0'],
    ['1234.00001230', undefined, {}, '1,234.00001230'],
    [new Decimal('1234.5'), 3, {}, '1,234.500'],
    [0.1, 1, {}, '0.1'],
    [null, 2, {}, '0.00'],
    ['--', 2, {}, '0.00'],
    [Number.NaN, 2, {}, '0.00'],
  ] as const)('formats %s with %i decimals, %o', (value, decimals, format, expected) => {
    expect(formatDecimal(value, decimals, format)).toBe(expected);
  });

  // The bounds differ: 1e-15 already gets an exponent, 1e21 doesn't yet.
  test.each([
    ['1e-18', 20, false, '1.00000000000000000000e-18'],
    ['1e-18', 20, true, '1e-18'],
    ['1e-15', 15, false, '1.000000000000000e-15'],
    ['0.0000000000000011', 16, true, '0.0000000000000011'],
    ['1e21', 0, false, '1,000,000,000,000,000,000,000'],
    ['-1000000000000000000001', 2, false, '-1.00e+21'],
  ])(
    'formats %s with %i decimals, and uses an exponent only for extreme numbers',
    (value, decimals, trimZeros, expected) => {
      expect(formatDecimal(value, decimals, { trimZeros })).toBe(expected);
    },
  );
});

// The number of whole digits selects the unit: 1999.999 has four, so the point moves three places
// to 1.999999, which is cut to 1.99K. Beyond the largest unit the number stays ungrouped, as in
// 1000.00T.
test.each([
  ['999', '999.00'],
  ['1000', '1.00K'],
  ['1999.999', '1.99K'],
  ['1234567', '1.23M'],
  ['-2500000000', '-2.50B'],
  ['1e15', '1000.00T'],
  ['-0.001', '0.00'],
  ['', '0.00'],
])('formatCompact formats %s as %s', (value, expected) => {
  expect(formatCompact(value)).toBe(expected);
});

// Rounding sees the number without its sign, so `floor` turns -0.125 into -0.12, where
// `formatDecimal` would give -0.13. The sign is taken from the value before rounding, hence -0.00.
test.each([
  ['1234567.8912', 2, 4, {}, '1,234,567.8912'],
  ['1234567.8', 2, 4, {}, '1,234,567.80'],
  ['1000', 0, 2, {}, '1,000'],
  ['1000', 2, 2, {}, '1,000.00'],
  ['0.125', 2, 2, {}, '0.13'],
  ['0.121', 2, 2, { rounding: 'ceil' }, '0.13'],
  ['-0.125', 2, 2, {}, '-0.13'],
  ['-0.125', 2, 2, { rounding: 'floor' }, '-0.12'],
  ['-0.001', 2, 2, { rounding: 'truncate' }, '-0.00'],
  ['12.5', 0, 0, { plusSign: true }, '+13'],
  ['0', 0, 0, { plusSign: true }, '+0'],
  ['1.50000', 0, 8, {}, '1.5'],
  ['', 2, 2, {}, null],
  ['12a', 2, 2, {}, null],
] as const)(
  'formatDecimalGrouped formats %s with %i to %i decimals, %o',
  (value, minDecimals, maxDecimals, format, expected) => {
    expect(formatDecimalGrouped(value, minDecimals, maxDecimals, format)).toBe(expected);
  },
);

// Digits are cut at `scale`, then padded to `precision`: 1234.5678 becomes 1234.56, then
// 1,234.5600. The fallback for invalid input has two decimals whatever the precision.
test.each([
  ['1234.5678', 2, {}, '1,234.56'],
  ['1234.5678', 4, {}, '1,234.5678'],
  ['1234.5678', 4, { scale: 2 }, '1,234.5600'],
  ['3', 2, {}, '3.00'],
  ['0', 2, { plusSign: true }, '+0.00'],
  ['abc', 4, {}, '0.00'],
])(
  'formatAmountWithScale formats %s with precision %i, %o',
  (value, precision, format, expected) => {
    expect(formatAmountWithScale(value, precision, format)).toBe(expected);
  },
);

// Here -0.004 loses its sign once it is cut to zero, unlike in `formatDecimalGrouped`.
test.each([
  ['1234567.891', 2, 0, 'floor', '1,234,567.89'],
  ['12.5000', 2, 0, 'floor', '12.5'],
  ['12.5', 2, 2, 'floor', '12.50'],
  ['-0.05', 2, 0, 'floor', '-0.05'],
  ['-1.239', 2, 0, 'ceil', '-1.24'],
  ['-0.004', 2, 0, 'floor', '0.00'],
  ['0.123456789', 8, 2, 'truncate', '0.12345678'],
] as const)(
  'formatDecimalMinMax formats %s with %i decimals at most and %i at least, %s',
  (value, maxDecimals, minDecimals, rounding, expected) => {
    expect(formatDecimalMinMax(value, maxDecimals, minDecimals, rounding)).toBe(expected);
  },
);

// The placeholder `--` stays as it is because it starts with a minus sign.
test('adds a plus sign to profits, and keeps the minus sign of losses', () => {
  expect(['0.00', '-1.5', '--'].map(prefixPlusSign)).toEqual(['+0.00', '-1.5', '--']);
});

test('uses the separators of the device in all formats', () => {
  setNumberSymbols(german);
  expect([
    formatDecimal('1234567.891', 2),
    formatDecimal('1234.5', 1, { group: false }),
    formatCompact('1234567'),
    formatDecimalMinMax('1234.5', 2, 0, 'floor'),
    formatAmountWithScale('abc', 2),
  ]).toEqual(['1.234.567,89', '1234,5', '1,23M', '1.234,5', '0,00']);
});

// The plus sign depends on the truncated text, so a change that is displayed as zero gets none.
test.each([
  ['2.419', '+2.41%'],
  ['-0.3', '-0.30%'],
  ['0', '0.00%'],
  ['-0.004', '0.00%'],
  ['1234.5', '+1,234.50%'],
  ['', null],
  ['abc', null],
  [Number.POSITIVE_INFINITY, null],
])('formats a change of %s as %s', (rate, expected) => {
  expect(formatChangePercent(rate)).toBe(expected);
});
