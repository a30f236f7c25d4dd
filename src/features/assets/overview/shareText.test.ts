/*
 * Feeds pairs of decimal strings through the parsers and compares the resulting text, from large
 * shares down to those below 0.01%.
 */
import { expect, test } from 'vitest';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { shareText } from './shareText';

test.each([
  ['75', '100', '75.0%'],
  ['5', '100', '5.00%'],
  ['0.01', '100', '0.01%'],
  ['0.005', '100', '<0.01%'],
  ['-20', '100', '0%'],
  ['0', '0', '0%'],
  [null, '100', '--'],
])('%s of %s is %s', (value, total, text) => {
  expect(shareText(tryParseDecimal(value), toDecimalOrZero(total))).toBe(text);
});
