import type { Decimal } from '../decimal';

/** In whole percent of the position's margin. 0 if not set. */
export interface TargetRatios {
  readonly takeProfit: number;
  readonly stopLoss: number;
}

/**
 * Returns the target that a position has reached, or null. `share` is its profit as a fraction of
 * the margin.
 */
export function reachedTarget(
  share: Decimal,
  { takeProfit, stopLoss }: TargetRatios,
): keyof TargetRatios | null {
  const percent = share.times(100);
  if (takeProfit > 0 && percent.gte(takeProfit)) return 'takeProfit';
  if (stopLoss > 0 && percent.lte(-stopLoss)) return 'stopLoss';
  return null;
}
