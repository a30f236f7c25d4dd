/*
 * Fetches open orders, order history and fills page by page, all through one request builder. The
 * builder yields a fetcher that answers with a result and doesn't throw on a refusal; the paged
 * queries wrap it and throw, as a query needs to notice a failure. The search for a lost order
 * calls the two order fetchers directly, past the cache, and checks each result itself.
 */
import { numberedPage, pagedQuery } from '@/data/paging';
import { list, optional, type Reader, record } from '@/lib/read';
import { type ApiResult, dataOrThrow, post } from '@/net/http';
import { readSpotFill } from '../orders/SpotFill';
import { readSpotOrder } from '../orders/SpotOrder';
import {
  type OpenOrderFilter,
  type OrderHistoryFilter,
  sentHistoryFilter,
  sentOpenFilter,
} from './filters';

const SIZE = 20;

/** Where all lists of orders and fills lie in the cache. */
export const SPOT_ORDER_LISTS = 'spotOrders';

/** Asks for a page of the list at `path`; the filter goes into the request. */
function pageRequest<Item, Filter>(
  path: string,
  read: Reader<Item>,
  sentFilter: (filter: Filter) => object,
) {
  const readPage = record({ orderList: optional(list(optional(read)), []) });
  return async (filter: Filter, page: number, signal?: AbortSignal): Promise<ApiResult<Item[]>> => {
    const body = { page, pageSize: SIZE, ...sentFilter(filter) };
    const result = await post(path, { body, read: readPage, signal });
    // Entries read as null are dropped. A result without data keeps null, so it stays distinct
    // from a page that has no orders.
    const items = result.data?.orderList.filter((item) => item !== null);
    return { ...result, data: items ?? null };
  };
}

type FetchPage<Item, Filter> = ReturnType<typeof pageRequest<Item, Filter>>;

/**
 * The filter is part of the key, so each filter has its own cached pages. The shared first element
 * lets one invalidation reach them all.
 */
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
      const items = dataOrThrow(await fetchPage(filter, page, signal), []);
      return numberedPage(items, { page, size: SIZE });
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
/**
 * Fills have no filter: null only fills the place in the key, and the body carries just the page
 * and its size.
 */
export const fillList = () => pages('fills', fetchFills, null);
