import { anything, list, optional, orElse, record, textForm } from '@/lib/read';
import { readSpotOrder, type SpotOrder } from './SpotOrder';

/** A match names the order and what has been filled of it altogether. */
const readTrade = record({ id: textForm, volume: textForm });
const readDone = record({ order: record({ id: textForm }) });

const readPush = record({
  orderList: orElse(list(anything), null),
  open: optional(readSpotOrder),
  trade: optional(readTrade),
  done: optional(readDone),
});

/** The open orders after a message of the private "order" channel. One without content says that there are none. */
export function mergeOrderPush(orders: readonly SpotOrder[], tick: unknown): readonly SpotOrder[] {
  const { orderList, open, trade, done } = readPush(tick);
  if (!orderList && !open && !trade && !done) return [];
  let merged = orderList ? orderList.filter(Boolean).map(readSpotOrder) : orders;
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
