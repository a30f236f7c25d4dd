import type { FuturesOrderRequest } from '@/data/futures/orders';
import { maxDecimal, minDecimal } from '@/lib/decimal';
import type { NullableDecimal, Side } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { findTargetProblem } from './findTargetProblem';

interface TargetedOrder {
  readonly buys: boolean;
  readonly side: Side;
  readonly price: NullableDecimal;
}

/**
 * Returns the reason why an order can't have these targets, or null. A target that the order's
 * price has already passed would close the position as soon as it is opened.
 */
export function findOrderTargetProblem(
  { takeProfit, stopLoss }: Pick<FuturesOrderRequest, 'takeProfit' | 'stopLoss'>,
  { buys, side, price }: TargetedOrder,
  lastPrice: NullableDecimal | undefined,
): string | null {
  const targets = [
    { kind: 'takeProfit', triggerPrice: takeProfit },
    { kind: 'stopLoss', triggerPrice: stopLoss },
  ] as const;
  const enteredTargets = targets.flatMap(({ kind, triggerPrice }) =>
    triggerPrice ? { kind, triggerPrice, price: null } : [],
  );
  if (enteredTargets.length === 0) return null;
  // An order whose limit is beyond the market price is filled at the market price.
  const betterPrice = buys ? minDecimal : maxDecimal;
  const entryPrice = price && lastPrice ? betterPrice(price, lastPrice) : price;
  return findTargetProblem(enteredTargets, side, entryPrice, l10nTranslate, 'trade_tpslOrder');
}
