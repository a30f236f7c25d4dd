import { fateOf, type OrderNews, orderNews } from '@/data/live';
import { decimalOrNull, optional, record, textForm, wholeNumber } from '@/lib/read';
import { spotPrivateStream } from '@/net/streams';
import { openOrders } from './openOrders';
import { fetchOrderHistory, usualHistoryFilter } from './orderLists';

const readEnd = record({
  done: optional(
    record({
      order: record({ id: textForm, status: optional(wholeNumber), dealVolume: decimalOrNull }),
    }),
  ),
});

/** A market order takes what there is at once, and the exchange cancels the rest. */
export const marketOrderNews = (symbol: string): OrderNews =>
  orderNews(spotPrivateStream, 'order', {
    list: openOrders,
    fateIn(tick, id) {
      const order = readEnd(tick).done?.order;
      return order?.id === id ? fateOf(order) : null;
    },
    async ask(id) {
      const { items } = await fetchOrderHistory({
        ...usualHistoryFilter(),
        symbol,
        type: 'market',
      });
      const order = items.find((one) => one.id === id);
      return order ? fateOf(order) : null;
    },
  });
