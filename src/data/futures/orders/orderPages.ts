import { isStillWaiting } from '@/data/live';
import { push } from '@/navigation';
import { openNow } from './openOrders';

/** As the lists of orders are called. */
export type ListedKind = 'limitMarket' | 'tpSl' | 'plan';

/** Orders stand in lists by their kind: who finds another one open takes his order for lost. */
export const openWaiting = (orders: ListedKind | null) =>
  push('/futures/history', { tab: 'current', orders });

/** Where orders are that no longer wait. */
export const openEnded = (orders: ListedKind | null) =>
  push('/futures/history', { tab: 'history', orders });

/** The one or the other, as these orders are. */
export const openListed = async (orders: ListedKind | null, ids: readonly string[]) =>
  (await isStillWaiting(ids, openNow)) ? openWaiting(orders) : openEnded(orders);
