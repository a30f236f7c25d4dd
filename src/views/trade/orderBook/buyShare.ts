import type { OrderBook, OrderBookLevel } from '@/data/markets';

const LEVELS = 15;
const EVEN = 50;

const quantityOf = (side: readonly OrderBookLevel[]) =>
  side.slice(0, LEVELS).reduce((sum, [, quantity]) => sum + Number(quantity), 0);

/**
 * Returns the share of buy orders in the total quantity of the best levels, in percent with two
 * decimals.
 */
export function buyShare(book: OrderBook | undefined): number {
  const bids = quantityOf(book?.bids ?? []);
  const all = bids + quantityOf(book?.asks ?? []);
  return all > 0 ? Math.round((bids / all) * 10_000) / 100 : EVEN;
}
