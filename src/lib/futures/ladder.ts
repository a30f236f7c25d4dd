import type { Decimal } from '../decimal';
import type { Figure, Given } from './figure';

/** One step of a contract's risk ladder: positions up to this value, in the quote coin. */
export interface Tier {
  maxValue: Decimal;
  keepRate: Decimal;
}

/** Values beyond the last tier keep its rate. Without tiers nothing is known. */
export function keepRateOfTier(tiers: readonly Tier[], value: Given): Figure {
  if (!value) return null;
  const rising = [...tiers].sort((one, other) => one.maxValue.cmp(other.maxValue));
  return (rising.find((tier) => value.lte(tier.maxValue)) ?? rising.at(-1))?.keepRate ?? null;
}
