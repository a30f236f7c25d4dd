import { type NewOrderWatcher, newOrderStateOf, watchNewOrder } from '@/data/live';
import { decimalOrNull, optional, record, scalarText, wholeNumber } from '@/lib/read';
import { spotPrivateStream } from '@/net/streams';
import { openOrders } from './openOrders';
import { defaultOrderHistoryFilter, fetchOrderHistory } from './orderLists';

const readDone = record({
  done: optional(
    record({
      order: record({ id: scalarText, status: optional(wholeNumber), dealVolume: decimalOrNull }),
    }),
  ),
});

/**
 * Watches a new market order until its final state is known. The exchange fills such an order
 * immediately as far as possible, and cancels the rest.
 */
export const watchMarketOrder = (symbol: string): NewOrderWatcher =>
  watchNewOrder(spotPrivateStream, 'order', {
    list: openOrders,
    readState(tick, id) {
      const order = readDone(tick).done?.order;
      return order?.id === id ? newOrderStateOf(order) : null;
    },
    async fetchState(id) {
      const { items } = await fetchOrderHistory({
        ...defaultOrderHistoryFilter(),
        symbol,
        type: 'market',
      });
      const order = items.find((candidate) => candidate.id === id);
      return order ? newOrderStateOf(order) : null;
    },
  });
