/*
 * Checks that small values get at least 0.005 of the ring while the shares still add up to 1.
 */
import { expect, test } from 'vitest';
import { donutShares } from './donutShares';

// In the second case, 0.001 and 0.002 become 0.005 each. The excess of 0.007 is taken from 0.597,
// which leaves 0.59.
test.each([
  [
    [99.8, 0.2],
    [0.995, 0.005],
  ],
  [
    [0.1, 0.2, 59.7, 40],
    [0.005, 0.005, 0.59, 0.4],
  ],
  [[5], [1]],
  [
    [30, 10, 60],
    [0.3, 0.1, 0.6],
  ],
])('divides the ring for the values %j into %j', (values, shares) => {
  const result = donutShares(values);
  result.forEach((share, index) => {
    expect(share).toBeCloseTo(shares[index] ?? 0, 10);
  });
});

test('keeps every share above zero, even with very many small values', () => {
  // The 299 minimum shares alone add up to 1.495, more than the largest can give up, so all shares
  // are scaled down.
  const shares = donutShares([1_000_000, ...Array.from({ length: 299 }, () => 1)]);
  expect(Math.min(...shares)).toBeGreaterThan(0);
  expect(shares.reduce((sum, share) => sum + share, 0)).toBeCloseTo(1, 10);
});
