import { useState } from 'react';
import { type Contract, usePresentContract } from '@/data/futures/account';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
  useFuturesTriggerOrders,
  useOpenFuturesOrders,
} from '@/data/futures/orders';
import { useEnding } from '../sheets/useEnding';
import { useSteady } from '../sheets/useSteady';

interface OrderSheet<Order> {
  /** As it was when the sheet was opened. */
  readonly order: Order;
  readonly contract: Contract;
  /** What is sent from the sheet may end the order, and is told by itself. */
  readonly isSending: boolean;
  readonly onDone: () => void;
  /** Closes the sheet when the order has ended elsewhere; hears how it was at last. */
  readonly onEnded: (last: Order) => void;
}

/**
 * For a sheet about an order that waits: gives it as it is now, since another device may change it
 * too. The sheet closes, and says so, when there is nothing to change any more.
 */
export function useWaitingOrder<Order extends FuturesOrder | FuturesTriggerOrder>({
  order: opened,
  contract: known,
  isSending,
  onDone,
  onEnded,
}: OrderSheet<Order>): Omit<OrderSheet<Order>, 'isSending' | 'onEnded'> {
  const contract = usePresentContract(known);
  const orders = useOpenFuturesOrders();
  const triggers = useFuturesTriggerOrders();
  const listed = isTriggerOrder(opened) ? triggers : orders;
  const waiting = listed?.find(({ id }) => id === opened.id) as Order | undefined;
  const hasEnded = listed !== undefined && !isSending && !waiting;
  const [last, setLast] = useState(opened);
  if (waiting && waiting !== last) setLast(waiting);
  const finish = useEnding(hasEnded, 'trade_orderEnded', onDone, () => onEnded(last));
  return { order: useSteady(last, isSending), contract, onDone: finish };
}
