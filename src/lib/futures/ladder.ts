import type { Decimal } from '../decimal';
import type { Figure, Given } from './figure';

/** One step of a contract's risk ladder: positions up to this value, in the quote coin. */
export interface Tier {
  /** Null for the last one where that has no end. */
  maxValue: Decimal | null;
  keepRate: Decimal;
}

/** Values beyond the last tier keep its rate. Without tiers nothing is known. */
export function keepRateOfTier(tiers: readonly Tier[], value: Given): Figure {
  if (!value) return null;
  const rising = tiers
    .flatMap(({ maxValue, keepRate }) => (maxValue ? [{ maxValue, keepRate }] : []))
    .sort((one, other) => one.maxValue.cmp(other.maxValue));
  const holding = rising.find(({ maxValue }) => value.lte(maxValue));
  const last = tiers.find(({ maxValue }) => !maxValue) ?? rising.at(-1);
  return (holding ?? last)?.keepRate ?? null;
}
