import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { signedPercentText } from './contractFormatters';

test.each([
  ['-0.12345', '-12.34%', '-12.35%'],
  ['-0.00001', '+0.00%', '-0.01%'],
  ['0.00004', '+0.00%', '+0.00%'],
  ['0', '+0.00%', '+0.00%'],
])('formats a return of %s as %s, or as %s if rounded down', (fraction, truncated, roundedDown) => {
  const texts = [undefined, 'floor' as const].map((mode) =>
    signedPercentText(new Decimal(fraction), mode),
  );
  expect(texts).toEqual([truncated, roundedDown]);
});
