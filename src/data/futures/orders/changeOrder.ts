import { sizeOf } from '@/data/futures/account';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { FuturesOrder } from './FuturesOrder';
import { type FuturesTriggerOrder, isTriggerOrder } from './FuturesTriggerOrder';
import type { OrderChange } from './OrderChange';
import { findChanged } from './orders.lookUp';

/** All that changes one order waits for each other: `useIsSending(changeKey(id))`. */
export const changeKey = (id: string) => `change order ${id}`;

/** Gives an order that waits another price or size. */
export function changingOf(
  order: FuturesOrder | FuturesTriggerOrder,
  change: OrderChange,
): Action<unknown> {
  const { id, contractId, symbol, side, open } = order;
  const isPlanned = isTriggerOrder(order);
  const { price, triggerPrice, volume } = change;
  const shared = { contractId, orderId: id, price: price ?? '0', volume };
  const size = sizeOf(symbol, volume, open === 'OPEN' && price === null);
  const shown = side && size && { buys: side === 'BUY', size };
  return {
    key: changeKey(id),
    path: `/futures/api/order/modify_${isPlanned ? 'trigger' : 'limit'}_order`,
    body: isPlanned ? { ...shared, triggerPrice, timeinForce: price === null ? 2 : 1 } : shared,
    read: anything,
    find: findChanged({ id, contractId, symbol, isPlanned, change, ...(shown && { shown }) }),
  };
}
