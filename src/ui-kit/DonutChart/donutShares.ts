const MIN_SHARE = 0.005;

/**
 * Returns which fraction of the ring each value gets. Small values are enlarged to stay visible.
 * The largest value gives up the space for that; if it is too small, all values do.
 */
export function donutShares(values: readonly number[]): number[] {
  const total = values.reduce((sum, value) => sum + value, 0);
  const shares = values.map((value) => Math.max(value / total, MIN_SHARE));
  const sumOfShares = shares.reduce((sum, share) => sum + share, 0);
  const largest = shares.indexOf(Math.max(...shares));
  return (shares[largest] ?? 0) > sumOfShares - 1
    ? shares.map((share, index) => (index === largest ? share - (sumOfShares - 1) : share))
    : shares.map((share) => share / sumOfShares);
}
