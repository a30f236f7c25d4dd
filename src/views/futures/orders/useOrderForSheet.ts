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

interface OrderSheet<Order> {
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
  readonly onEnded: (last: Order) => void;
}

/**
 * For sheets about an open order: returns its current state, as it can also be changed on another
 * device. When the order ends, the sheet is closed and the user is told.
 */
export function useOrderForSheet<Order extends FuturesOrder | FuturesTriggerOrder>({
  order: opened,
  contract: known,
  isSending,
  onDone,
  onEnded,
}: OrderSheet<Order>): Omit<OrderSheet<Order>, 'isSending' | 'onEnded'> {
  const contract = useLatestContract(known);
  const orders = useOpenFuturesOrders();
  const triggers = useFuturesTriggerOrders();
  const listed = isTriggerOrder(opened) ? triggers : orders;
  const waiting = listed?.find(({ id }) => id === opened.id) as Order | undefined;
  const hasEnded = listed !== undefined && !isSending && !waiting;
  const [last, setLast] = useState(opened);
  if (waiting && waiting !== last) setLast(waiting);
  const finish = useCloseWhenEnded(hasEnded, 'trade_orderEnded', onDone, () => onEnded(last));
  return { order: useFrozenWhileSending(last, isSending), contract, onDone: finish };
}
