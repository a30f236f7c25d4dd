import { privateList } from '@/data/live';
import {
  anything,
  isRecord,
  lenientList,
  list,
  orElse,
  type Reader,
  record,
  sumText,
  textForm,
} from '@/lib/read';
import { spotPrivateStream } from '@/net/streams';
import { fetchAllOpenOrders } from './orderLists';
import { readSpotOrder, type SpotOrder } from './SpotOrder';

/** A match names the order and what has been filled of it altogether. */
const readTrade = record({ id: textForm, volume: sumText });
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

/** The signed-in user's open orders of all pairs. */
export const openOrders = privateList<SpotOrder>({
  stream: spotPrivateStream,
  channel: 'order',
  merge: (orders, { tick }) => mergeOrderPush(orders, tick),
  load: () => fetchAllOpenOrders().catch(() => null),
});

/** Live while a view shows them. Undefined until they are known. */
export const useOpenSpotOrders = openOrders.use;

/** While orders aren't known: whether asking for them was in vain, and another try. */
export const useFailedSpotOrders = () => ({
  hasFailed: openOrders.useHasFailed(),
  retry: openOrders.reload,
});
