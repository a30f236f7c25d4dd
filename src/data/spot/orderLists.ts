import type { QueryKey } from '@tanstack/react-query';
import { recordSymbolOf } from '@/data/markets';
import {
  everyRecord,
  fetchRecords,
  findRecords,
  pagedRecordsQuery,
  type RecordSource,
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

export const defaultOpenOrderFilter: OpenOrderFilter = { type: 'all', side: 'all' };

/** Returns the default filter: all orders of the last six months. */
export const defaultOrderHistoryFilter = (): OrderHistoryFilter => ({
  ...defaultOpenOrderFilter,
  symbol: '',
  status: 'all',
  ...lastMonths(6, serverDate()),
});

const TYPES = { all: undefined, limit: 1, market: 2 } as const;
const SIDES = { all: undefined, buy: 'BUY', sell: 'SELL' } as const;
const STATUSES = { all: undefined, filled: 2, partiallyFilled: 3, canceled: 4 } as const;

/** Returns the filter as request parameters. "All" is left out. */
const openFilterFields = ({ type, side }: OpenOrderFilter) => ({
  type: TYPES[type],
  side: SIDES[side],
});

const historyFilterFields = (filter: OrderHistoryFilter) => ({
  ...openFilterFields(filter),
  symbol: recordSymbolOf({ market: 'spot', symbol: filter.symbol }),
  status: STATUSES[filter.status],
  startDate: filter.start.toISOString(),
  endDate: filter.end.toISOString(),
});

/** Start of the query keys of all order and fill lists. */
export const SPOT_ORDER_LISTS = 'spotOrders';

const orderSource = <Item>(
  path: string,
  read: RecordSource<Item>['read'],
  filter: object,
): RecordSource<Item> => ({
  path,
  request: ({ page, size }) => ({ body: { page, pageSize: size, ...filter } }),
  listField: 'orderList',
  read,
});

const openOrderSource = (filter: OpenOrderFilter) =>
  orderSource('/spot/api/order/list/new/all', readSpotOrder, openFilterFields(filter));
const historySource = (filter: OrderHistoryFilter) =>
  orderSource(
    '/spot/api/order/entrust_history/new',
    readEndedSpotOrder,
    historyFilterFields(filter),
  );

/** Loads one page, to look for a certain order. */
export const fetchOpenOrders = (filter: OpenOrderFilter) => fetchRecords(openOrderSource(filter));
export const fetchOrderHistory = (filter: OrderHistoryFilter) =>
  fetchRecords(historySource(filter));
export const findInHistory = (filter: OrderHistoryFilter, ids: readonly string[]) =>
  findRecords(historySource(filter), ids);

/** Returns each order once, even if it moves to the next page while the pages are being loaded. */
export async function fetchAllOpenOrders(): Promise<readonly SpotOrder[]> {
  // The exchange may limit a page to fewer orders than requested, but not to fewer than 20.
  const source = { ...openOrderSource(defaultOpenOrderFilter), size: 100, minFullSize: 20 };
  const orders = new Map<string, SpotOrder>();
  for await (const order of everyRecord(source)) orders.set(order.id, order);
  return [...orders.values()];
}

const orderPagesQuery = <Item extends { readonly id: string }>(
  name: string,
  filter: object | null,
  records: RecordSource<Item>,
) =>
  pagedRecordsQuery({
    queryKey: [SPOT_ORDER_LISTS, name, filter],
    idOf: ({ id }) => id,
    ...records,
  });

const OPEN = 'open';
export const isOpenOrderList = ({ queryKey }: { readonly queryKey: QueryKey }) =>
  queryKey[1] === OPEN;

/** Returns the query of a list of open orders, for `usePagedList`. */
export const openSpotOrdersQuery = (filter: OpenOrderFilter) => ({
  ...orderPagesQuery(OPEN, filter, openOrderSource(filter)),
  // Always reload, even if the user has scrolled to older pages: any of these orders may have been
  // filled.
  refetchOnMount: true,
  refetchOnWindowFocus: true,
  refetchOnReconnect: true,
});
export const spotOrderHistoryQuery = (filter: OrderHistoryFilter) =>
  orderPagesQuery('history', filter, historySource(filter));
export const spotFillsQuery = () =>
  orderPagesQuery('fills', null, orderSource('/spot/api/trade/new', readSpotFill, {}));
