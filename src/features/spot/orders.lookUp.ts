import { lookUp, timeSince } from '@/data/sending';
import {
  allOpenOrders,
  fetchOpenOrders,
  fetchOrderHistory,
  LIMIT_ORDER,
  type SpotOrder,
} from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { OrderRequest } from './placing/orderRequest';

const MOST_LISTED = 100;

const openRecords = () => push('/spotOrderScreen', { tab: 'nowOrder' });
/** Where orders are that no longer wait. */
const openHistory = () => push('/spotOrderScreen', { tab: 'historyOrder' });

/** Of market orders the records may name another volume than was asked for. */
interface Placed {
  readonly symbol: string;
  readonly side: 'BUY' | 'SELL';
  /** Null at market. */
  readonly limit: { readonly price: string; readonly volume: string } | null;
}

const isSame = (one: string | null, other: string) =>
  toDecimalOrZero(one).eq(toDecimalOrZero(other));

const isLike = ({ symbol, side, limit }: Placed, order: SpotOrder) =>
  order.symbol === symbol &&
  order.side === side &&
  (order.type === LIMIT_ORDER) === (limit !== null) &&
  (limit === null || (isSame(order.price, limit.price) && isSame(order.volume, limit.volume)));

const findPlaced = lookUp('spotOrder', {
  title: ({ symbol }: Placed) => l10nTranslate('sending_spotOrder', { symbol }),
  openRecords: ({ limit }) => (limit ? openRecords() : openHistory()),
  /** Open and finished ones. */
  async find(placed, since) {
    const filter = {
      type: placed.limit ? 'limit' : 'market',
      side: placed.side === 'BUY' ? 'buy' : 'sell',
    } as const;
    const time = timeSince(since);
    const lists = await Promise.all([
      fetchOpenOrders(filter),
      fetchOrderHistory({ ...filter, ...time, symbol: placed.symbol, status: 'all' }),
    ]);
    return lists
      .flatMap(({ items }) => items)
      .filter((order) => order.ctime >= since && isLike(placed, order))
      .map(({ id }) => id);
  },
});

export const findOrder = ({ symbol, side, price, volume }: OrderRequest) =>
  findPlaced({ symbol, side, limit: price === null ? null : { price, volume } });

const STATUS = { filled: 2, cancelled: 4 };

interface Cancelled {
  readonly id: string;
  readonly symbol: string;
  readonly ctime: number;
}

export const findCancelled = lookUp('cancelledSpotOrder', {
  title: () => l10nTranslate('sending_cancelling'),
  openRecords: openHistory,
  async find({ id, symbol, ctime }: Cancelled) {
    const time = { start: new Date(ctime - 1000), end: new Date(ctime + 1000) };
    const filter = { symbol, type: 'all', side: 'all', status: 'all', ...time } as const;
    const { items } = await fetchOrderHistory(filter);
    const status = items.find((order) => order.id === id)?.status;
    if (status === STATUS.filled) return { instead: l10nTranslate('trade_filledBefore') };
    return status === STATUS.cancelled;
  },
});

/** Whether all orders of a pair, or of all pairs, that were there before are gone. */
export const findNoneLeft = lookUp('allCancelledSpotOrders', {
  title: () => l10nTranslate('sending_cancelling'),
  openRecords,
  async find({ symbol }: { readonly symbol: string }, since) {
    const { items } = await fetchOpenOrders(allOpenOrders, { size: MOST_LISTED });
    return !items.some((order) => order.ctime < since && (!symbol || order.symbol === symbol));
  },
});
