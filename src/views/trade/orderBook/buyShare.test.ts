/*
 * Checks the percentage that `buyShare` returns, including its rounding, its limit of 15 levels
 * and its result of 50 without any quantity.
 */
import { expect, test } from 'vitest';
import type { OrderBookLevel } from '@/data/markets';
import { buyShare } from './buyShare';

const side = (...quantities: readonly number[]) =>
  quantities.map((quantity): OrderBookLevel => ['1', String(quantity)]);

// In the last case the 16th bid of 900 must be ignored: 15 of 30 is 50 %, whereas 915 of 930 would
// be 98.39 %.
test.each([
  ['three times as many buy orders', side(3), side(1), 75],
  ['half as many buy orders', side(1), side(2), 33.33],
  ['no buy orders', [], side(5), 0],
  ['no orders at all', [], [], 50],
  ['only the first 15 levels', side(...Array(15).fill(1), 900), side(15), 50],
])('calculates the share of buy orders: %s', (_, bids, asks, share) => {
  expect(buyShare({ bids, asks })).toBe(share);
});

test('returns 50 % until the order book is loaded', () => {
  expect(buyShare(undefined)).toBe(50);
});
