const LEAST = 0.005;

/**
 * How much of the ring each value takes. Small values are widened so that they can be seen, and the
 * largest gives them the room; where it has none, all of them do.
 */
export function donutShares(values: readonly number[]): number[] {
  const total = values.reduce((sum, value) => sum + value, 0);
  const shares = values.map((value) => Math.max(value / total, LEAST));
  const taken = shares.reduce((sum, share) => sum + share, 0);
  const largest = shares.indexOf(Math.max(...shares));
  return (shares[largest] ?? 0) > taken - 1
    ? shares.map((share, index) => (index === largest ? share - (taken - 1) : share))
    : shares.map((share) => share / taken);
}
