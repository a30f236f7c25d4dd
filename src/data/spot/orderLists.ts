import { pagedQuery } from '@/data/paging';
import { lastMonths } from '@/lib/dates';
import { anything, lenientList, list, optional, type Reader, record } from '@/lib/read';
import { type ApiResult, dataOrThrow, post, serverDate } from '@/net/http';
import { readSpotFill } from './SpotFill';
import { readSpotOrder } from './SpotOrder';

export type OrderTypeFilter = 'all' | 'limit' | 'market';
export type OrderSideFilter = 'all' | 'buy' | 'sell';
export type OrderStatusFilter = 'all' | 'filled' | 'partiallyFilled' | 'canceled';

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
  symbol: filter.symbol,
  status: STATUSES[filter.status],
  startDate: filter.start.toISOString(),
  endDate: filter.end.toISOString(),
});

const SIZE = 20;

/** Where all lists of orders and fills lie in the cache. */
export const SPOT_ORDER_LISTS = 'spotOrders';

interface RecordPage<Item> {
  readonly items: readonly Item[];
  /** With those that couldn't be read: a full page has others behind it. */
  readonly sent: number;
}

const NONE = { items: [], sent: 0 };

/** Asks for a page of the list at `path`; the filter goes into the request. */
function pageRequest<Item, Filter>(
  path: string,
  read: Reader<Item>,
  sentFilter: (filter: Filter) => object,
) {
  const readPage = (value: unknown) => {
    const { orderList } = record({ orderList: optional(list(anything), []) })(value);
    const items = lenientList(optional(read))(orderList).filter((item) => item !== null);
    return { items, sent: orderList.length };
  };
  return (
    filter: Filter,
    page: number,
    { signal, size = SIZE }: { signal?: AbortSignal; size?: number } = {},
  ): Promise<ApiResult<RecordPage<Item>>> => {
    const body = { page, pageSize: size, ...sentFilter(filter) };
    return post(path, { body, read: readPage, signal });
  };
}

type FetchPage<Item, Filter> = ReturnType<typeof pageRequest<Item, Filter>>;

const pages = <Item extends { readonly id: string }, Filter>(
  name: string,
  fetchPage: FetchPage<Item, Filter>,
  filter: Filter,
) =>
  pagedQuery({
    queryKey: [SPOT_ORDER_LISTS, name, filter],
    firstPage: 1,
    idOf: (item: Item) => item.id,
    async load(page, signal) {
      const { items, sent } = dataOrThrow(await fetchPage(filter, page, { signal }), NONE);
      return { items, nextPage: sent >= SIZE ? page + 1 : null };
    },
  });

export const fetchOpenOrders = pageRequest(
  '/spot/api/order/list/new/all',
  readSpotOrder,
  sentOpenFilter,
);
export const fetchOrderHistory = pageRequest(
  '/spot/api/order/entrust_history/new',
  readSpotOrder,
  sentHistoryFilter,
);
const fetchFills = pageRequest('/spot/api/trade/new', readSpotFill, () => ({}));

/** For `usePagedList`. */
export const openOrderList = (filter: OpenOrderFilter) => pages('open', fetchOpenOrders, filter);
export const orderHistoryList = (filter: OrderHistoryFilter) =>
  pages('history', fetchOrderHistory, filter);
export const fillList = () => pages('fills', fetchFills, null);
