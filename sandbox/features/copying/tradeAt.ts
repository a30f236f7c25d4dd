import type { Decimal } from '@/lib/decimal';
import { lastPriceOf } from '../futures/contracts';
import type { Desk } from '../futures/Desk';
import { OrderKind } from '../futures/orders/FuturesOrder';
import { endOrder, fill } from '../futures/orders/matching';
import { closingEntry, newOrder, type OrderEntry } from '../futures/orders/newOrder';
import type { Position } from '../futures/positions/Position';

/** Places an order that is filled immediately and completely at `price`. */
export function tradeAt(desk: Desk, entry: OrderEntry, contracts: Decimal, price: Decimal) {
  const order = newOrder(desk, entry, contracts);
  fill(desk, { order, price, contracts, feeRate: desk.fees.taker });
  endOrder(desk, order);
  return order;
}

export function closeAt(desk: Desk, position: Position, price: Decimal, part = position.contracts) {
  if (part.gt(0)) tradeAt(desk, closingEntry(position, OrderKind.market, price), part, price);
}

export const closeNow = (desk: Desk, position: Position) =>
  closeAt(desk, position, lastPriceOf(position.contract, desk.now()));
