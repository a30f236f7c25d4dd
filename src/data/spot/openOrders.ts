import { privateList } from '@/data/live';
import {
  anything,
  isRecord,
  lenientList,
  list,
  looseDecimal,
  orElse,
  type Reader,
  record,
  scalarText,
} from '@/lib/read';
import { spotPrivateStream } from '@/net/streams';
import { fetchAllOpenOrders } from './orderLists';
import { readSpotOrder, type SpotOrder } from './SpotOrder';

/** Fill of an order: the order's ID, and its total filled volume. */
const readTrade = record({ id: scalarText, volume: looseDecimal });
const readDone = record({ order: record({ id: scalarText }) });

const readOrders = lenientList(readSpotOrder);

/** Reads an object, and anything else as null: the message doesn't contain this part then. */
const objectOrNull =
  <T>(read: Reader<T>): Reader<T | null> =>
  (value) =>
    isRecord(value) ? read(value) : null;

const readPush = record({
  orderList: orElse(list(anything), null),
  open: objectOrNull(readSpotOrder),
  trade: objectOrNull(readTrade),
  done: objectOrNull(readDone),
});

/**
 * Returns the open orders after a message of the private "order" channel. An empty message means
 * that there are none. Returns null if the message is about a single order while the others are
 * unknown.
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

/** Open orders of the signed-in user, for all pairs. */
export const openOrders = privateList<SpotOrder>({
  stream: spotPrivateStream,
  channel: 'order',
  merge: (orders, { tick }) => mergeOrderPush(orders, tick),
  load: () => fetchAllOpenOrders().catch(() => null),
});

/** Updated live while a component uses them. Undefined until they have loaded. */
export const useOpenSpotOrders = openOrders.use;

/**
 * Returns whether loading the open orders has failed, and a function that tries again. Only needed
 * while `useOpenSpotOrders` returns undefined.
 */
export const useSpotOrdersRetry = () => ({
  hasFailed: openOrders.useHasFailed(),
  retry: openOrders.reload,
});
