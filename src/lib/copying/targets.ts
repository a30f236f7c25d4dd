import type { Decimal } from '../decimal';

/** In whole percent of the position's margin. 0 if not set. */
export interface TargetRatios {
  readonly takeProfit: number;
  readonly stopLoss: number;
}

/**
 * Returns the target that a position has reached, or null. `returnRate` is the profit as a fraction
 * of the position's margin.
 */
export function reachedTarget(
  returnRate: Decimal,
  { takeProfit, stopLoss }: TargetRatios,
): keyof TargetRatios | null {
  const percent = returnRate.times(100);
  if (takeProfit > 0 && percent.gte(takeProfit)) return 'takeProfit';
  if (stopLoss > 0 && percent.lte(-stopLoss)) return 'stopLoss';
  return null;
}
