import type { Decimal } from '@/lib/decimal';
import { lastPriceOf } from '../futures/contracts';
import type { FuturesAccount } from '../futures/FuturesAccount';
import { addOrder, closingOrderEntry, type OrderEntry } from '../futures/orders/addOrder';
import { OrderKind } from '../futures/orders/FuturesOrder';
import { endOrder, fill } from '../futures/orders/matchingEngine';
import type { Position } from '../futures/positions/Position';

/** Places an order that is filled immediately and completely at `price`. */
export function tradeAt(
  futuresAccount: FuturesAccount,
  entry: OrderEntry,
  contracts: Decimal,
  price: Decimal,
) {
  const order = addOrder(futuresAccount, entry, contracts);
  fill(futuresAccount, { order, price, contracts, feeRate: futuresAccount.fees.taker });
  endOrder(futuresAccount, order);
  return order;
}

export function closeAt(
  futuresAccount: FuturesAccount,
  position: Position,
  price: Decimal,
  part = position.contracts,
) {
  if (part.gt(0))
    tradeAt(futuresAccount, closingOrderEntry(position, OrderKind.market, price), part, price);
}

export const closeNow = (futuresAccount: FuturesAccount, position: Position) =>
  closeAt(futuresAccount, position, lastPriceOf(position.contract, futuresAccount.now()));
