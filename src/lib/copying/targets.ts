import type { Decimal } from '../decimal';

/** In whole percent of a position's margin; 0 for none. */
export interface TargetRatios {
  readonly takeProfit: number;
  readonly stopLoss: number;
}

/** The target that a return, as a fraction, has come to. */
export function reachedTarget(
  share: Decimal,
  { takeProfit, stopLoss }: TargetRatios,
): keyof TargetRatios | null {
  const percent = share.times(100);
  if (takeProfit > 0 && percent.gte(takeProfit)) return 'takeProfit';
  if (stopLoss > 0 && percent.lte(-stopLoss)) return 'stopLoss';
  return null;
}
