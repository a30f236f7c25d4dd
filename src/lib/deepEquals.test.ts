import { expect, test } from 'vitest';
import { Decimal } from './decimal';
import { deepEquals } from './deepEquals';

const noon = new Date(2026, 0, 1, 12);

test.each([
  [{ symbol: 'BTCUSDT', from: noon }, { symbol: 'BTCUSDT', from: new Date(noon) }, true],
  [{ symbol: 'BTCUSDT' }, { symbol: 'ETHUSDT' }, false],
  [{ rate: Number.NaN, change: 0 }, { rate: Number.NaN, change: -0 }, true],
  [[1, 2], [2, 1], false],
  [new Set([1, 2]), new Set([2, 1]), true],
  [[1], new Set([1]), false],
  [{ items: [{ coin: 'BTC' }] }, { items: [{ coin: 'BTC' }] }, true],
  [new Decimal('1.50'), new Decimal('1.5'), true],
  [new Decimal('1.5'), new Decimal('-1.5'), false],
])('compares %o and %o: %s', (one, other, equal) => {
  expect(deepEquals(one, other)).toBe(equal);
});
