import { Decimal } from '../decimal';

/** Answers a whole number from 0 up to, but without, the limit; all are equally likely. */
export type DrawBelow = (limit: bigint) => bigint;

/** Cuts a row of so many units after each of these places. */
export function splitAfter(units: bigint, cuts: readonly bigint[]): bigint[] {
  const ends = [...cuts, units].sort((one, other) => (one < other ? -1 : 1));
  return ends.map((end, index) => end - (ends[index - 1] ?? 0n));
}

/** So many different places from 1 to `last`: each choice is as likely as any other. */
function drawPlaces(count: number, last: bigint, drawBelow: DrawBelow): bigint[] {
  const places = new Set<bigint>();
  for (let end = last - BigInt(count) + 1n; end <= last; end++) {
    const place = drawBelow(end) + 1n;
    places.add(places.has(place) ? end : place);
  }
  return [...places];
}

/** The shares of a lucky packet: each at least the smallest amount there is, all together `total`. */
export function luckyShares(
  total: Decimal,
  count: number,
  decimals: number,
  drawBelow: DrawBelow,
): Decimal[] {
  const unit = new Decimal(10).pow(-decimals);
  const units = BigInt(total.times(new Decimal(10).pow(decimals)).toFixed(0));
  const cuts = drawPlaces(count - 1, units - 1n, drawBelow);
  return splitAfter(units, cuts).map((share) => unit.times(share.toString()));
}
