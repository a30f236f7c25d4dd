import type { FuturesOrderRequest } from '@/data/futures/orders';
import { maxDecimal, minDecimal } from '@/lib/decimal';
import type { Figure, Side } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { whyRefused } from './whyRefused';

interface TargetedOrder {
  readonly buys: boolean;
  readonly side: Side;
  readonly price: Figure;
}

/** A target that the order's price has passed already would close the position as soon as it is open. */
export function whyTargetsRefused(
  { takeProfit, stopLoss }: Pick<FuturesOrderRequest, 'takeProfit' | 'stopLoss'>,
  { buys, side, price }: TargetedOrder,
  lastPrice: Figure | undefined,
): string | null {
  const targets = [
    { kind: 'takeProfit', triggerPrice: takeProfit },
    { kind: 'stopLoss', triggerPrice: stopLoss },
  ] as const;
  const given = targets.flatMap(({ kind, triggerPrice }) =>
    triggerPrice ? { kind, triggerPrice, price: null } : [],
  );
  if (given.length === 0) return null;
  // An order beyond the market is filled at the market's price.
  const better = buys ? minDecimal : maxDecimal;
  const entry = price && lastPrice ? better(price, lastPrice) : price;
  return whyRefused(given, side, entry, l10nTranslate, 'trade_tpslOrder');
}
