import { fateOf, type NewOrderWatcher, watchNewOrder } from '@/data/live';
import { decimalOrNull, optional, record, scalarText, wholeNumber } from '@/lib/read';
import { spotPrivateStream } from '@/net/streams';
import { openOrders } from './openOrders';
import { fetchOrderHistory, usualHistoryFilter } from './orderLists';

const readEnd = record({
  done: optional(
    record({
      order: record({ id: scalarText, status: optional(wholeNumber), dealVolume: decimalOrNull }),
    }),
  ),
});

/** A market order is filled immediately as far as possible. The exchange cancels the rest. */
export const watchMarketOrder = (symbol: string): NewOrderWatcher =>
  watchNewOrder(spotPrivateStream, 'order', {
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
