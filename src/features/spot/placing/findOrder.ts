import { fetchOpenOrders, fetchOrderHistory, LIMIT_ORDER, type SpotOrder } from '@/data/spotOrders';
import { toDecimalOrZero } from '@/lib/decimal';
import { serverNowMs } from '@/net/http';
import type { OrderRequest } from './orderRequest';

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
    fetchOpenOrders(filter, 1),
    fetchOrderHistory({ ...filter, ...time, symbol: request.symbol, status: 'all' }, 1),
  ]);
  return lists
    .flatMap(({ data }) => data?.items ?? [])
    .filter((order) => order.ctime >= since && marksOfOrder(order) === marksOfRequest(request))
    .map(({ id }) => id);
}
