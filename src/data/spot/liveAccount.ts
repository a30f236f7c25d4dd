import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { reloadBalances, useLiveBalances } from '@/data/assets/accounts';
import { coalesceReloads, usePolledLists } from '@/data/live';
import { canAutoReload, isLoadingMore } from '@/data/paging';
import { spotPrivateStream } from '@/net/streams';
import { useIsSignedIn } from '@/session';
import { openOrders } from './openOrders';
import { isOpenOrderList, SPOT_ORDER_LISTS } from './orderLists';

/**
 * Pause before reloading, so that the response to an order, its stream message and its fills cause
 * only one reload.
 */
const RELOAD_DELAY_MS = 300;
/** Seconds between two requests while the stream is disconnected. */
const POLL_SECONDS = 3;

const pendingReloads = new WeakMap<QueryClient, Promise<unknown>>();

/**
 * Reloads the lists of open orders. If the user is loading an older page, waits for it first:
 * reloading would cancel that request.
 */
async function reloadOpenLists(client: QueryClient): Promise<void> {
  const lists = { queryKey: [SPOT_ORDER_LISTS], predicate: isOpenOrderList };
  const loading = client.getQueryCache().findAll(lists).filter(isLoadingMore);
  await Promise.allSettled(loading.map(({ promise }) => promise));
  await client.invalidateQueries(lists);
}

/**
 * Reloads everything that an order changes: balances, open orders, order history and fills. Calls
 * within `RELOAD_DELAY_MS` share one reload.
 */
function reloadSpotAccount(client: QueryClient): Promise<unknown> {
  const reload = () => {
    pendingReloads.delete(client);
    return Promise.all([
      reloadBalances(client, ['spot', 'total'], { coins: 'active' }),
      reloadOpenLists(client),
      client.invalidateQueries({
        queryKey: [SPOT_ORDER_LISTS],
        predicate: (query) => !isOpenOrderList(query) && canAutoReload(query),
      }),
    ]);
  };
  const reloading =
    pendingReloads.get(client) ??
    new Promise<void>((resolve) => setTimeout(resolve, RELOAD_DELAY_MS)).then(reload);
  pendingReloads.set(client, reloading);
  return reloading;
}

const reloadAfterMessages = coalesceReloads(reloadSpotAccount);

/**
 * Returns a function to call after the user has placed or cancelled an order, whatever the outcome.
 */
export function useReloadSpotAccount() {
  const client = useQueryClient();
  return () => {
    void reloadSpotAccount(client);
    void openOrders.reload();
  };
}

/**
 * Keeps the open orders up to date, and reloads the account whenever they change. Returns the
 * function that stops this.
 *
 * The exchange sends the list of open orders only once, right after the first subscription to the
 * "order" channel. Other code that subscribes to this channel must therefore call this function as
 * well: otherwise the list is lost, and later callers don't get it.
 */
export const followSpotAccount = (client: QueryClient) =>
  openOrders.follow(() => void reloadAfterMessages(client));

/** Keeps spot balances and orders up to date while the calling page is visible. */
export function useLiveSpotAccount() {
  useLiveBalances('spot');
  const client = useQueryClient();
  useEffect(() => followSpotAccount(client), [client]);

  const paused = !useIsSignedIn();
  usePolledLists(spotPrivateStream, [openOrders], { seconds: POLL_SECONDS, paused });
}
