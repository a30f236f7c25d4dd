import { type NewOrderWatcher, newOrderStateOf, watchNewOrder } from '@/data/live';
import { lenientList, record } from '@/lib/read';
import { futuresPrivateStream } from '@/net/streams';
import { OrderTypeCode, readFuturesOrder } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import { fetchEndedOrders } from './futuresOrderHistoryQuery';
import { orderList } from './openOrders';
import { watchPlannedOrder } from './plannedTrigger';

const readOpenOrders = record({ orderList: lenientList(readFuturesOrder) });

/**
 * Order types that the exchange may cancel immediately, for example a market order when the order
 * book is empty.
 */
const MAY_END_IMMEDIATELY: readonly number[] = [
  OrderTypeCode.market,
  OrderTypeCode.immediateOrCancel,
  OrderTypeCode.fillOrKill,
  OrderTypeCode.postOnly,
];

export const mayEndImmediately = (type: number) => MAY_END_IMMEDIATELY.includes(type);

/**
 * Follows an order that is about to be placed. Stream messages list only open orders; what happened
 * to the others is in the history. Returns null for a limit order that simply stays open until it
 * is filled.
 */
export function watchFuturesOrder(request: FuturesOrderRequest): NewOrderWatcher | null {
  const { type, contractId, triggerPrice } = request;
  if (triggerPrice) return watchPlannedOrder(request);
  if (!mayEndImmediately(type)) return null;
  const fetchState = async (id: string) => {
    const endedOrders = await fetchEndedOrders(contractId).catch(() => []);
    const order = endedOrders.find((endedOrder) => endedOrder.id === id);
    return order ? newOrderStateOf(order) : null;
  };
  return watchNewOrder(futuresPrivateStream, 'order', {
    list: orderList,
    readState: (tick, id) =>
      readOpenOrders(tick).orderList.some((order) => order.id === id) ? 'placed' : fetchState(id),
    fetchState,
  });
}
