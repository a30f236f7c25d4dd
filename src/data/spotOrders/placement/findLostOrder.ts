import { toDecimalOrZero } from '@/lib/decimal';
import { responseIsSuccess, serverNowMs } from '@/net/http';
import { currentSession } from '@/session';
import { fetchOpenOrders, fetchOrderHistory } from '../lists/orderLists';
import { latestOpenOrders } from '../orders/openOrders';
import { LIMIT_ORDER, type SpotOrder } from '../orders/SpotOrder';
import type { OrderRequest } from './orderRequest';

export type SearchEnd =
  | { readonly kind: 'placed' }
  /** The exchange has no such order. */
  | { readonly kind: 'missing' }
  /** The exchange can't be reached. */
  | { readonly kind: 'unknown' };

/** By how much the clocks of the device and the exchange may differ. */
const CLOCK_DIFFERENCE = 3000;
const PAUSE = 3000;
const ATTEMPTS = 5;
/** With a connection that only seems to be there each look takes long. */
const PATIENCE = 30_000;
/** An order may still be on its way when the first look finds nothing. */
const LOOKS_TO_BE_SURE = 2;

/** Orders that the user has been told of: none of them is the lost one. */
const knownOrders = new Set<string>();

export function noteOwnOrders(ids: readonly string[]) {
  for (const id of ids) knownOrders.add(id);
}

const sameNumber = (one: string | null, other: string | null) =>
  toDecimalOrZero(one).eq(toDecimalOrZero(other));

/** Of market orders the exchange may tell another volume than was asked for. */
const isSame = (order: SpotOrder, { symbol, side, type, price, volume }: OrderRequest) =>
  order.symbol === symbol &&
  order.side === side &&
  (order.type === LIMIT_ORDER) === (type === '1') &&
  (type !== '1' || (sameNumber(order.price, price) && sameNumber(order.volume, volume)));

async function look(request: OrderRequest, since: number): Promise<SearchEnd> {
  const type = request.type === '1' ? 'limit' : 'market';
  const side = request.side === 'BUY' ? 'buy' : 'sell';
  const filter = { type, side } as const;
  const time = { start: new Date(since), end: new Date(serverNowMs() + CLOCK_DIFFERENCE) };
  const lists = await Promise.all([
    fetchOpenOrders(filter, 1),
    fetchOrderHistory({ ...filter, ...time, symbol: request.symbol, status: 'all' }, 1),
  ]);
  const found = lists
    .flatMap(({ data }) => data ?? [])
    .find((order) => order.ctime >= since && !knownOrders.has(order.id) && isSame(order, request));
  if (found) {
    noteOwnOrders([found.id]);
    return { kind: 'placed' };
  }
  return { kind: lists.every(responseIsSuccess) ? 'missing' : 'unknown' };
}

/** Called before an order is sent. Answers how to find out, later on, whether it has arrived. */
export function beginSearch(request: OrderRequest): () => Promise<SearchEnd> {
  noteOwnOrders(latestOpenOrders().map(({ id }) => id));
  const since = serverNowMs() - CLOCK_DIFFERENCE;
  const { ended } = currentSession();
  return async () => {
    const end = Date.now() + PATIENCE;
    let looksWithoutIt = 0;
    for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
      if (attempt > 0) await new Promise((resolve) => setTimeout(resolve, PAUSE));
      if (ended?.aborted || Date.now() > end) break;
      const seen = await look(request, since);
      if (seen.kind === 'placed') return seen;
      if (seen.kind === 'missing' && ++looksWithoutIt === LOOKS_TO_BE_SURE) return seen;
    }
    return { kind: 'unknown' };
  };
}
