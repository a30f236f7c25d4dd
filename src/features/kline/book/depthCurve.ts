import type { OrderBookLevel } from '@/data/markets';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';

export interface DepthPoint {
  readonly price: string;
  /** Quantity of all orders up to this price, in coins. */
  readonly total: Decimal;
}

/** Adds up the quantities, starting with the best price. */
export function depthCurve(levels: readonly OrderBookLevel[], multiplier: string): DepthPoint[] {
  let total = new Decimal(0);
  return levels.map(([price, quantity]) => {
    total = total.plus(toDecimalOrZero(quantity).times(multiplier));
    return { price, total };
  });
}
