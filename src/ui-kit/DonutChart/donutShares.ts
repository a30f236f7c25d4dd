const LEAST = 0.02;

/**
 * How much of the ring each value takes. Small values are widened so that they can be seen, as far
 * as there is room for all of them, and the others divide what is left.
 */
export function donutShares(values: readonly number[]): number[] {
  const total = values.reduce((sum, value) => sum + value, 0);
  const least = Math.min(LEAST, 1 / values.length);
  const large = values.filter((value) => value / total >= least);
  const left = 1 - (values.length - large.length) * least;
  const largeTotal = large.reduce((sum, value) => sum + value, 0);
  return values.map((value) => (value / total < least ? least : (value / largeTotal) * left));
}
