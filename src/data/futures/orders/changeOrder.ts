import type { Action } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { anything } from '@/lib/read';
import type { FuturesOrder } from './FuturesOrder';
import { type FuturesTriggerOrder, isTriggerOrder } from './FuturesTriggerOrder';
import { orderList, triggerOrderList } from './openOrders';
import { fetchFuturesOrderHistory } from './orderHistory';

/** What an order shall be from now on. Decimal texts. */
export interface OrderChange {
  /** Null at market. */
  readonly price: string | null;
  /** Of planned orders only. */
  readonly triggerPrice: string | null;
  /** In contracts; an opening order at market has its value in the quote coin. */
  readonly volume: string;
}

const isSame = (one: string | null, other: string | null) =>
  toDecimalOrZero(one).eq(toDecimalOrZero(other));

const hasCome = (order: FuturesOrder | FuturesTriggerOrder | undefined, change: OrderChange) =>
  order !== undefined &&
  isSame(order.price, change.price) &&
  isSame(order.volume, change.volume) &&
  (!isTriggerOrder(order) || isSame(order.triggerPrice, change.triggerPrice));

/** All that changes one order waits for each other: `useIsSending(changeKey(id))`. */
export const changeKey = (id: string) => `change order ${id}`;

const MOST = 100;

/** Gives an order that waits another price or size. */
export function changingOf(
  order: FuturesOrder | FuturesTriggerOrder,
  change: OrderChange,
): Action<unknown> {
  const { id, contractId } = order;
  const isPlanned = isTriggerOrder(order);
  const { price, triggerPrice, volume } = change;
  const shared = { contractId, orderId: id, price: price ?? '0', volume };
  return {
    key: changeKey(id),
    path: `/futures/api/order/modify_${isPlanned ? 'trigger' : 'limit'}_order`,
    body: isPlanned ? { ...shared, triggerPrice, timeinForce: price === null ? 2 : 1 } : shared,
    read: anything,
    async find() {
      const orders = await (isPlanned ? triggerOrderList : orderList).load();
      if (!orders) throw new Error('open orders unknown');
      const open = orders.find((one) => one.id === id);
      if (open || isPlanned) return hasCome(open, change);
      // The new price may have filled it at once.
      const { data } = await fetchFuturesOrderHistory(1, MOST, contractId);
      return hasCome(
        data?.orderList.find((one) => one.id === id),
        change,
      );
    },
  };
}
