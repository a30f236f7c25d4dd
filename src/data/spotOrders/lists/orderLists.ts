import { numberedPage, pagedQuery } from '@/data/paging';
import { list, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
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

const EMPTY = { orderList: [] };

function orderList<Item extends { readonly id: string }>(
  path: string,
  read: Reader<Item>,
  filter: object = {},
) {
  const readList = record({ orderList: optional(list(read), []) });
  return pagedQuery({
    queryKey: [SPOT_ORDER_LISTS, path, filter],
    firstPage: 1,
    idOf: (item: Item) => item.id,
    async load(page, signal) {
      const body = { page, pageSize: SIZE, ...filter };
      const answer = await post(path, { body, read: readList, signal });
      return numberedPage(dataOrThrow(answer, EMPTY).orderList, { page, size: SIZE });
    },
  });
}

/** For `usePagedList`. */
export const openOrderList = (filter: OpenOrderFilter) =>
  orderList('/spot/api/order/list/new/all', readSpotOrder, sentOpenFilter(filter));

export const orderHistoryList = (filter: OrderHistoryFilter) =>
  orderList('/spot/api/order/entrust_history/new', readSpotOrder, sentHistoryFilter(filter));

export const fillList = () => orderList('/spot/api/trade/new', readSpotFill);
