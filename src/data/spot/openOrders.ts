import { privateList } from '@/data/live';
import {
  anything,
  isRecord,
  lenientList,
  list,
  orElse,
  type Reader,
  record,
  textForm,
} from '@/lib/read';
import { spotPrivateStream } from '@/net/streams';
import { allOpenOrders, fetchOpenOrders } from './orderLists';
import { readSpotOrder, type SpotOrder } from './SpotOrder';

/** A match names the order and what has been filled of it altogether. */
const readTrade = record({ id: textForm, volume: textForm });
const readDone = record({ order: record({ id: textForm }) });

const readOrders = lenientList(readSpotOrder);

/** What isn't a record says nothing. */
const ifSent =
  <T>(read: Reader<T>): Reader<T | null> =>
  (value) =>
    isRecord(value) ? read(value) : null;

const readPush = record({
  orderList: orElse(list(anything), null),
  open: ifSent(readSpotOrder),
  trade: ifSent(readTrade),
  done: ifSent(readDone),
});

/**
 * The open orders after a message of the private "order" channel. One without content says that there are
 * none; null where a message tells only of one, and the others aren't known yet.
 */
export function mergeOrderPush(
  orders: readonly SpotOrder[] | undefined,
  tick: unknown,
): readonly SpotOrder[] | null {
  const { orderList, open, trade, done } = readPush(tick);
  if (!orderList && !open && !trade && !done) return [];
  let merged = orderList ? readOrders(orderList.filter(Boolean)) : orders;
  if (!merged) return null;
  if (open) {
    merged = merged.some(({ id }) => id === open.id)
      ? merged.map((order) => (order.id === open.id ? open : order))
      : [open, ...merged];
  }
  if (trade) {
    merged = merged.map((order) =>
      order.id === trade.id ? { ...order, dealVolume: trade.volume } : order,
    );
  }
  return done ? merged.filter(({ id }) => id !== done.order.id) : merged;
}

const MOST_ORDERS = 100;
/** An exchange may give fewer on a page than it is asked for, but not fewer than these. */
const LEAST_PAGE = 20;

/** An order that moves to the next page while pages are asked for comes twice. */
async function allPages(): Promise<SpotOrder[]> {
  const orders = new Map<string, SpotOrder>();
  for (let page = 1; ; page++) {
    const place = { page, size: MOST_ORDERS };
    const { items, nextPage } = await fetchOpenOrders(allOpenOrders, place);
    const before = orders.size;
    for (const order of items) orders.set(order.id, order);
    const mayHaveMore = nextPage !== null || items.length >= LEAST_PAGE;
    if (!mayHaveMore || orders.size === before) return [...orders.values()];
  }
}

/** The signed-in user's open orders of all pairs. */
export const openOrders = privateList<SpotOrder>({
  stream: spotPrivateStream,
  channel: 'order',
  merge: (orders, { tick }) => mergeOrderPush(orders, tick),
  load: () => allPages().catch(() => null),
});

/** Live while a view shows them. Undefined until they are known. */
export const useOpenSpotOrders = openOrders.use;

/** While orders aren't known: whether asking for them was in vain, and another try. */
export const useFailedSpotOrders = () => ({
  hasFailed: openOrders.useHasFailed(),
  retry: openOrders.reload,
});
