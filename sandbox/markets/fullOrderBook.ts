import { Decimal } from '@/lib/decimal';
import { generateOrderBook, type Level, type OrderBook } from './generateOrderBook';
import type { BookOrder, Instrument } from './Instrument';

/** Returns the order book, including the open orders of all accounts. */
export function fullOrderBook(
  instrument: Instrument,
  step: string,
  now: number,
  priceTime = now,
): OrderBook {
  const { asks, bids } = generateOrderBook(instrument, step, now, priceTime);
  if (instrument.openOrders.size === 0) return { asks, bids };
  const orders = [...instrument.openOrders.values()];
  return {
    asks: withOrders(
      asks,
      step,
      orders.filter(({ side }) => side === 'SELL'),
    ),
    bids: withOrders(
      bids,
      step,
      orders.filter(({ side }) => side === 'BUY'),
    ).reverse(),
  };
}

/** Returns the levels, lowest price first. Orders beyond the last level are left out. */
function withOrders(levels: readonly Level[], step: string, orders: readonly BookOrder[]) {
  const volumes = new Map(levels);
  const last = new Decimal(levels.at(-1)?.[0] ?? 0);
  for (const { side, price, quantity } of orders) {
    const rounding = side === 'BUY' ? Decimal.ROUND_DOWN : Decimal.ROUND_UP;
    const steps = new Decimal(price).div(step).toDecimalPlaces(0, rounding);
    const level = steps.times(step);
    if (side === 'BUY' ? level.lt(last) : level.gt(last)) continue;
    const levelPrice = level.toFixed(step.split('.')[1]?.length ?? 0);
    volumes.set(levelPrice, new Decimal(volumes.get(levelPrice) ?? 0).plus(quantity).toString());
  }
  return [...volumes].sort(([one], [other]) => Number(one) - Number(other));
}
