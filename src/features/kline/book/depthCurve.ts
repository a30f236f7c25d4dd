import type { OrderBookLevel } from '@/data/markets';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';

export interface DepthPoint {
  readonly price: string;
  /** Coins for sale or wanted up to this price. */
  readonly total: Decimal;
}

/** From the best price on. */
export function depthCurve(levels: readonly OrderBookLevel[], multiplier: string): DepthPoint[] {
  let total = new Decimal(0);
  return levels.map(([price, quantity]) => {
    total = total.plus(toDecimalOrZero(quantity).times(multiplier));
    return { price, total };
  });
}
