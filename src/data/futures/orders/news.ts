import { fateOf, type OrderNews, orderNews } from '@/data/live';
import { lenientList, record } from '@/lib/read';
import { futuresPrivateStream } from '@/net/streams';
import { OrderCode, readFuturesOrder } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import { fetchEndedOrders } from './orderHistory';

const readOpen = record({ orderList: lenientList(readFuturesOrder) });

/** Those that the exchange may cancel at once, as they say themselves. */
const MAY_END: readonly number[] = [
  OrderCode.immediateOrCancel,
  OrderCode.fillOrKill,
  OrderCode.postOnly,
];

export const mayEndAtOnce = (type: number) => MAY_END.includes(type);

/** Messages list what waits: of an order that isn't there any more the history tells the rest. */
export const futuresOrderNews = ({
  type,
  contractId,
  triggerPrice,
}: FuturesOrderRequest): OrderNews | null =>
  triggerPrice || !mayEndAtOnce(type)
    ? null
    : orderNews(futuresPrivateStream, 'order', async (tick, id) => {
        if (readOpen(tick).orderList.some((order) => order.id === id)) return 'placed';
        const ended = await fetchEndedOrders(contractId).catch(() => []);
        const order = ended.find((one) => one.id === id);
        return order ? fateOf(order) : null;
      });
