import { expect, test } from 'vitest';
import type { OrderBookLevel } from '@/data/markets';
import { buyShare } from './buyShare';

const side = (...quantities: readonly number[]) =>
  quantities.map((quantity): OrderBookLevel => ['1', String(quantity)]);

test.each([
  ['three to one', side(3), side(1), 75],
  ['a third', side(1), side(2), 33.33],
  ['nothing to buy with', [], side(5), 0],
  ['an empty book', [], [], 50],
  ['only the first 15 levels', side(...Array(15).fill(1), 900), side(15), 50],
])('%s', (_, bids, asks, share) => {
  expect(buyShare({ bids, asks })).toBe(share);
});

test('a book that has not come yet is even', () => {
  expect(buyShare(undefined)).toBe(50);
});
