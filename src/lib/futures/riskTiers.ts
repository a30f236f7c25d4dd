import type { Decimal } from '../decimal';
import type { NullableDecimal, OptionalDecimal } from './nullableDecimals';

/** Risk tier of a contract, for positions with a value of up to `maxValue` in the quote coin. */
export interface RiskTier {
  /** Null if the last tier has no upper limit. */
  maxValue: Decimal | null;
  keepRate: Decimal;
}

/**
 * Returns the maintenance margin rate for a position with this value. Values above the last tier
 * get the rate of that tier. Returns null if there are no tiers.
 */
export function keepRateOfTier(
  tiers: readonly RiskTier[],
  value: OptionalDecimal,
): NullableDecimal {
  if (!value) return null;
  const sorted = tiers
    .flatMap(({ maxValue, keepRate }) => (maxValue ? [{ maxValue, keepRate }] : []))
    .sort((one, other) => one.maxValue.cmp(other.maxValue));
  const matching = sorted.find(({ maxValue }) => value.lte(maxValue));
  const last = tiers.find(({ maxValue }) => !maxValue) ?? sorted.at(-1);
  return (matching ?? last)?.keepRate ?? null;
}
