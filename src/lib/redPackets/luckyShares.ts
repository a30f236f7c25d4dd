import { Decimal } from '../decimal';

/** Returns a random whole number from 0 to `limit` - 1. All are equally likely. */
export type DrawBelow = (limit: bigint) => bigint;

/** Splits a number of units at the given positions. Returns the size of each part. */
export function splitAfter(units: bigint, cuts: readonly bigint[]): bigint[] {
  const ends = [...cuts, units].sort((one, other) => (one < other ? -1 : 1));
  return ends.map((end, index) => end - (ends[index - 1] ?? 0n));
}

/**
 * Draws `count` different positions from 1 to `last`. All combinations are equally likely (Floyd's
 * algorithm).
 */
function drawPositions(count: number, last: bigint, drawBelow: DrawBelow): bigint[] {
  const positions = new Set<bigint>();
  for (let end = last - BigInt(count) + 1n; end <= last; end++) {
    const position = drawBelow(end) + 1n;
    positions.add(positions.has(position) ? end : position);
  }
  return [...positions];
}

/**
 * Returns random shares that add up to `total`. Each share is at least the smallest unit of the
 * coin.
 */
export function luckyShares(
  total: Decimal,
  count: number,
  decimals: number,
  drawBelow: DrawBelow,
): Decimal[] {
  const unit = new Decimal(10).pow(-decimals);
  const units = BigInt(total.times(new Decimal(10).pow(decimals)).toFixed(0));
  const cuts = drawPositions(count - 1, units - 1n, drawBelow);
  return splitAfter(units, cuts).map((share) => unit.times(share.toString()));
}
