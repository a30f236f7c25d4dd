import { toShownSize } from '@/data/futures/account';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { FuturesOrder } from './FuturesOrder';
import { type FuturesTriggerOrder, isTriggerOrder } from './FuturesTriggerOrder';
import type { OrderChange } from './OrderChange';
import { changedFuturesOrderLookUp } from './orders.lookUp';

/**
 * Returns the key for changing an order, also for `useIsSending`. Changes of the same order wait
 * for each other.
 */
export const changeOrderKey = (id: string) => `change order ${id}`;

/** Returns the action that changes the price or the size of an open order. */
export function changeFuturesOrderAction(
  order: FuturesOrder | FuturesTriggerOrder,
  change: OrderChange,
): Action<unknown> {
  const { id, contractId, symbol, side, open } = order;
  const isPlanned = isTriggerOrder(order);
  const { price, triggerPrice, volume } = change;
  const shared = { contractId, orderId: id, price: price ?? '0', volume };
  const size = toShownSize(symbol, volume, open === 'OPEN' && price === null);
  const shown = side && size && { buys: side === 'BUY', size };
  // In `timeinForce`, 2 stands for a market order, and 1 for a limit order.
  return {
    key: changeOrderKey(id),
    path: `/futures/api/order/modify_${isPlanned ? 'trigger' : 'limit'}_order`,
    body: isPlanned ? { ...shared, triggerPrice, timeinForce: price === null ? 2 : 1 } : shared,
    read: anything,
    lookUp: changedFuturesOrderLookUp({
      id,
      contractId,
      symbol,
      isPlanned,
      change,
      ...(shown && { shown }),
    }),
  };
}
