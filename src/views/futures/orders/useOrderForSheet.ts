import { useState } from 'react';
import { type Contract, useLatestContract } from '@/data/futures/account';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
  useFuturesTriggerOrders,
  useOpenFuturesOrders,
} from '@/data/futures/orders';
import { useCloseWhenEnded } from '../sheets/useCloseWhenEnded';
import { useFrozenWhileSending } from '../sheets/useFrozenWhileSending';

interface OrderSheetOptions<Order> {
  /** State of the order when the sheet was opened. */
  readonly order: Order;
  readonly contract: Contract;
  /**
   * Whether a request from the sheet is pending. It may end the order, and reports its own outcome.
   */
  readonly isSending: boolean;
  readonly onDone: () => void;
  /**
   * Called instead of `onDone` if the order has ended elsewhere. Receives the last known state of
   * the order.
   */
  readonly onEnded: (lastOrder: Order) => void;
}

/**
 * For sheets about an open order: returns its current state, as it can also be changed on another
 * device. When the order ends, the sheet is closed and the user is told.
 */
export function useOrderForSheet<Order extends FuturesOrder | FuturesTriggerOrder>({
  order: initialOrder,
  contract: initialContract,
  isSending,
  onDone,
  onEnded,
}: OrderSheetOptions<Order>): Omit<OrderSheetOptions<Order>, 'isSending' | 'onEnded'> {
  const contract = useLatestContract(initialContract);
  const orders = useOpenFuturesOrders();
  const triggerOrders = useFuturesTriggerOrders();
  const openOrders = isTriggerOrder(initialOrder) ? triggerOrders : orders;
  const openOrder = openOrders?.find(({ id }) => id === initialOrder.id) as Order | undefined;
  const hasEnded = openOrders !== undefined && !isSending && !openOrder;
  const [lastOrder, setLastOrder] = useState(initialOrder);
  if (openOrder && openOrder !== lastOrder) setLastOrder(openOrder);
  const finish = useCloseWhenEnded(hasEnded, 'trade_orderEnded', onDone, () => onEnded(lastOrder));
  return { order: useFrozenWhileSending(lastOrder, isSending), contract, onDone: finish };
}
