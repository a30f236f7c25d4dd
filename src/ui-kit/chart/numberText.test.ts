/*
 * Pins the texts that chart numbers become, both for calculated numbers, which are rounded in
 * floating point, and for other input, which goes through decimals.
 */
import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { formatNumberText, formatPercentText, formatVolumeText } from './numberText';

// The row with 3561148.482680006 asks for 20 decimals but gets 8, because the 7 digits before the
// point leave 8 of the 15 exact ones.
test.each([
  [null, 2, { suffix: '%' }, '--'],
  ['0', 2, { suffix: '%' }, '0%'],
  [0, 2, { compact: true, zeroText: '0.00' }, '0.00'],
  ['43210.500', 4, { trimZeros: true }, '43210.5'],
  ['1234567.895', 2, { thousands: true }, '1,234,567.90'],
  ['0.00000001', 8, {}, '0.00000001'],
  ['0.0000000000000001', 8, { trimZeros: true }, '1e-16'],
  ['-1234', 2, { thousands: true, trimZeros: true }, '-1,234'],
  [1.005, 2, {}, '1.01'],
  [3561148.482680006, 20, { trimZeros: true }, '3561148.48268001'],
  [0.000000000312345, 20, { trimZeros: true }, '0.000000000312345'],
  [Number.NaN, 2, {}, '--'],
  [1234567, 0, { compact: true }, '1.23M'],
] as const)(
  'formats %s with %i decimals and the options %o',
  (value, precision, options, expected) => {
    expect(formatNumberText(value, precision, options)).toBe(expected);
  },
);

test('formats volumes and percentages', () => {
  // The unit is chosen before rounding, so 999.999 becomes 1000 and not 1K.
  expect(['1000', '1234567890', '999.999'].map(formatVolumeText)).toEqual(['1K', '1.23B', '1000']);
  const percentages = ['0.015', '-0.0025', '0'].map((rate) => formatPercentText(new Decimal(rate)));
  expect(percentages).toEqual(['1.50%', '-0.25%', '0%']);
});
