import { fateOf, type OrderNews, orderNews } from '@/data/live';
import { decimalOrNull, optional, record, textForm, wholeNumber } from '@/lib/read';
import { spotPrivateStream } from '@/net/streams';
import { currentSession } from '@/session';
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
export function marketOrderNews(symbol: string): OrderNews {
  // The channel lists open orders only to who opens it.
  const stop = openOrders.follow(() => {});
  // The order may be answered later still, and the next account opens the channel anew.
  currentSession().ended?.addEventListener('abort', stop, { once: true });
  const news = orderNews(spotPrivateStream, 'order', {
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
  return {
    ...news,
    end() {
      news.end();
      stop();
    },
  };
}
