import { fetchOpenOrders, fetchOrderHistory, LIMIT_ORDER, type SpotOrder } from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { serverNowMs } from '@/net/http';
import type { OrderRequest } from './placing/orderRequest';

const A_WHILE = 60_000;

/** What tells an order from others. Of market orders the records may name another volume than was asked for. */
const marksOf = (symbol: string, side: string, price: string | null, volume: string | null) =>
  [
    symbol,
    side,
    ...(price === null ? [] : [price, volume].map((one) => toDecimalOrZero(one))),
  ].join(' ');

export const marksOfRequest = ({ symbol, side, price, volume }: OrderRequest) =>
  marksOf(symbol, side, price, volume);

const marksOfOrder = ({ symbol, side, type, price, volume }: SpotOrder) =>
  marksOf(symbol, side, type === LIMIT_ORDER ? (price ?? '0') : null, volume);

/** The ids of all orders since then that this request may have led to, open and finished ones. */
export async function findOrder(request: OrderRequest, since: number): Promise<string[]> {
  const filter = {
    type: request.type === '1' ? 'limit' : 'market',
    side: request.side === 'BUY' ? 'buy' : 'sell',
  } as const;
  const time = { start: new Date(since), end: new Date(serverNowMs() + A_WHILE) };
  const lists = await Promise.all([
    fetchOpenOrders(filter),
    fetchOrderHistory({ ...filter, ...time, symbol: request.symbol, status: 'all' }),
  ]);
  return lists
    .flatMap(({ items }) => items)
    .filter((order) => order.ctime >= since && marksOfOrder(order) === marksOfRequest(request))
    .map(({ id }) => id);
}

const ENDS: Readonly<Record<number, 'filled' | 'cancelled'>> = { 2: 'filled', 4: 'cancelled' };

/** What has become of an order that is no longer open; null while it is. */
export async function endOfOrder({ id, symbol, ctime }: SpotOrder) {
  const time = { start: new Date(ctime - 1000), end: new Date(ctime + 1000) };
  const filter = { symbol, type: 'all', side: 'all', status: 'all', ...time } as const;
  const { items } = await fetchOrderHistory(filter);
  const status = items.find((order) => order.id === id)?.status;
  return ENDS[status ?? 0] ?? null;
}

/** Whether all orders of a pair, or of all pairs, that were there before a moment are gone. */
export async function noneLeft(symbol: string, since: number): Promise<boolean> {
  const { items } = await fetchOpenOrders({ type: 'all', side: 'all' }, { size: 100 });
  const isMeant = (order: SpotOrder) => order.ctime < since && (!symbol || order.symbol === symbol);
  return !items.some(isMeant);
}
