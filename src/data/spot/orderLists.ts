import type { QueryKey } from '@tanstack/react-query';
import { chartNameOf } from '@/data/markets';
import {
  everyRecord,
  fetchRecords,
  findRecords,
  type RecordSource,
  recordPages,
} from '@/data/paging';
import { lastMonths } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { readSpotFill } from './SpotFill';
import { readEndedSpotOrder, readSpotOrder, type SpotOrder } from './SpotOrder';

type OrderTypeFilter = 'all' | 'limit' | 'market';
type OrderSideFilter = 'all' | 'buy' | 'sell';
type OrderStatusFilter = 'all' | 'filled' | 'partiallyFilled' | 'canceled';

export interface OpenOrderFilter {
  readonly type: OrderTypeFilter;
  readonly side: OrderSideFilter;
}

export interface OrderHistoryFilter extends OpenOrderFilter {
  /** Empty for all pairs. */
  readonly symbol: string;
  readonly status: OrderStatusFilter;
  readonly start: Date;
  readonly end: Date;
}

export const allOpenOrders: OpenOrderFilter = { type: 'all', side: 'all' };

/** Everything of the last six months. */
export const usualHistoryFilter = (): OrderHistoryFilter => ({
  ...allOpenOrders,
  symbol: '',
  status: 'all',
  ...lastMonths(6, serverDate()),
});

const TYPES = { all: undefined, limit: 1, market: 2 } as const;
const SIDES = { all: undefined, buy: 'BUY', sell: 'SELL' } as const;
const STATUSES = { all: undefined, filled: 2, partiallyFilled: 3, canceled: 4 } as const;

/** As a request names them; "all" isn't sent. */
const sentOpenFilter = ({ type, side }: OpenOrderFilter) => ({
  type: TYPES[type],
  side: SIDES[side],
});

const sentHistoryFilter = (filter: OrderHistoryFilter) => ({
  ...sentOpenFilter(filter),
  symbol: chartNameOf({ market: 'spot', symbol: filter.symbol }),
  status: STATUSES[filter.status],
  startDate: filter.start.toISOString(),
  endDate: filter.end.toISOString(),
});

/** Where all lists of orders and fills lie in the cache. */
export const SPOT_ORDER_LISTS = 'spotOrders';

const source = <Item>(
  path: string,
  read: RecordSource<Item>['read'],
  filter: object,
): RecordSource<Item> => ({
  path,
  ask: ({ page, size }) => ({ body: { page, pageSize: size, ...filter } }),
  list: 'orderList',
  read,
});

const openOrderSource = (filter: OpenOrderFilter) =>
  source('/spot/api/order/list/new/all', readSpotOrder, sentOpenFilter(filter));
const historySource = (filter: OrderHistoryFilter) =>
  source('/spot/api/order/entrust_history/new', readEndedSpotOrder, sentHistoryFilter(filter));

/** One page, for who looks for an order. */
export const fetchOpenOrders = (
  filter: OpenOrderFilter,
  place?: { readonly page?: number; readonly size: number },
) => fetchRecords(openOrderSource(filter), place);
export const fetchOrderHistory = (filter: OrderHistoryFilter) =>
  fetchRecords(historySource(filter));
export const findInHistory = (filter: OrderHistoryFilter, ids: readonly string[]) =>
  findRecords(historySource(filter), ids);

/** Each once: one that moves to the next page while pages are asked for comes twice. */
export async function fetchAllOpenOrders(): Promise<readonly SpotOrder[]> {
  // An exchange may give fewer on a page than it is asked for, but not fewer than 20.
  const source = { ...openOrderSource(allOpenOrders), size: 100, leastSize: 20 };
  const orders = new Map<string, SpotOrder>();
  for await (const order of everyRecord(source)) orders.set(order.id, order);
  return [...orders.values()];
}

const pages = <Item extends { readonly id: string }>(
  name: string,
  filter: object | null,
  listed: RecordSource<Item>,
) => recordPages({ queryKey: [SPOT_ORDER_LISTS, name, filter], idOf: ({ id }) => id, ...listed });

const OPEN = 'open';
export const isOpenOrderList = ({ queryKey }: { readonly queryKey: QueryKey }) =>
  queryKey[1] === OPEN;

/** For `usePagedList`. */
export const openOrderList = (filter: OpenOrderFilter) => ({
  ...pages(OPEN, filter, openOrderSource(filter)),
  // One that was filled meanwhile is open no more, wherever it stands.
  refetchOnMount: true,
  refetchOnWindowFocus: true,
  refetchOnReconnect: true,
});
export const orderHistoryList = (filter: OrderHistoryFilter) =>
  pages('history', filter, historySource(filter));
export const fillList = () => pages('fills', null, source('/spot/api/trade/new', readSpotFill, {}));
