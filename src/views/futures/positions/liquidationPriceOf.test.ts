/*
 * Checks how the text in `reducePrice` becomes a liquidation price; results are compared as
 * strings, so an unknown price appears as 'null'.
 */
import { expect, test } from 'vitest';
import type { FuturesPosition } from '@/data/futures/account';
import { liquidationPriceOf } from './liquidationPriceOf';

test.each([
  ['57272', '57272'],
  ['0', 'never'],
  [null, 'null'],
])('reads a liquidation price of %s as %s', (reducePrice, expected) => {
  expect(String(liquidationPriceOf({ reducePrice } as FuturesPosition))).toBe(expected);
});
