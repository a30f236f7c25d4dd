import { isAnyOrderOpen } from '@/data/live';
import { push } from '@/navigation';
import { fetchOpenFuturesOrders } from './openOrders';

/** Names of the lists on the orders page. */
export type OrderListKind = 'limitMarket' | 'tpSl' | 'plan';

/**
 * Opens the list of open orders of this kind. If another list were shown, users would think that
 * their order is lost.
 */
export const showOpenOrders = (orders: OrderListKind | null) =>
  push('/futures/history', { tab: 'current', orders });

/** Opens the history of orders of this kind. */
export const openOrderHistoryPage = (orders: OrderListKind | null) =>
  push('/futures/history', { tab: 'history', orders });

/** Opens the open orders or the history, depending on where these orders are. */
export const openPageWithOrders = async (orders: OrderListKind | null, ids: readonly string[]) =>
  (await isAnyOrderOpen(ids, fetchOpenFuturesOrders))
    ? showOpenOrders(orders)
    : openOrderHistoryPage(orders);
