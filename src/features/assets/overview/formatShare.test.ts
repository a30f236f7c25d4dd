/*
 * Runs pairs of decimal strings through the parsers and the formatter, covering both precisions,
 * the lower limit, values without a share and an unknown value.
 */
import { expect, test } from 'vitest';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatShare } from './formatShare';

test.each([
  ['75', '100', '75.0%'],
  ['5', '100', '5.00%'],
  ['0.01', '100', '0.01%'],
  ['0.005', '100', '<0.01%'],
  ['-20', '100', '0%'],
  ['0', '0', '0%'],
  [null, '100', '--'],
])('shows %s of %s as %s', (value, total, text) => {
  expect(formatShare(tryParseDecimal(value), toDecimalOrZero(total))).toBe(text);
});
