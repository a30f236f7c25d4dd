import { fateOf, type OrderNews, orderNews } from '@/data/live';
import { lenientList, record } from '@/lib/read';
import { futuresPrivateStream } from '@/net/streams';
import { OrderCode, readFuturesOrder } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import { orderList } from './openOrders';
import { fetchEndedOrders } from './orderHistory';
import { plannedNews } from './plannedWay';

const readOpen = record({ orderList: lenientList(readFuturesOrder) });

/** Those that the exchange may cancel at once: a market order where the book has no more. */
const MAY_END: readonly number[] = [
  OrderCode.market,
  OrderCode.immediateOrCancel,
  OrderCode.fillOrKill,
  OrderCode.postOnly,
];

export const mayEndAtOnce = (type: number) => MAY_END.includes(type);

/** Messages list what waits: of an order that isn't there any more the history tells the rest. */
export function futuresOrderNews(request: FuturesOrderRequest): OrderNews | null {
  const { type, contractId, triggerPrice } = request;
  if (triggerPrice) return plannedNews(request);
  if (!mayEndAtOnce(type)) return null;
  const ask = async (id: string) => {
    const ended = await fetchEndedOrders(contractId).catch(() => []);
    const order = ended.find((one) => one.id === id);
    return order ? fateOf(order) : null;
  };
  return orderNews(futuresPrivateStream, 'order', {
    list: orderList,
    fateIn: (tick, id) =>
      readOpen(tick).orderList.some((order) => order.id === id) ? 'placed' : ask(id),
    ask,
  });
}
