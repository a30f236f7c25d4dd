import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { reloadBalances, useLiveBalances } from '@/data/assets/accounts';
import { afterMessages, usePolledLists } from '@/data/live';
import { isAtRest, isLoadingMore } from '@/data/paging';
import { spotPrivateStream } from '@/net/streams';
import { useIsSignedIn } from '@/session';
import { openOrders } from './openOrders';
import { isOpenOrderList, SPOT_ORDER_LISTS } from './orderLists';

/** An order's answer, its message on the stream and its fills are one reason to ask. */
const PAUSE_MS = 300;
/** In seconds. */
const WITHOUT_STREAM = 3;

const pending = new WeakMap<QueryClient, Promise<unknown>>();

/** Nobody else asks for these anew: the older page that their reader waits for comes first. */
async function reloadOpenLists(client: QueryClient): Promise<void> {
  const lists = { queryKey: [SPOT_ORDER_LISTS], predicate: isOpenOrderList };
  const loading = client.getQueryCache().findAll(lists).filter(isLoadingMore);
  await Promise.allSettled(loading.map(({ promise }) => promise));
  await client.invalidateQueries(lists);
}

/** Soon asks for everything that an order changes when it is placed, filled or cancelled, once. */
function reloadSpotAccount(client: QueryClient): Promise<unknown> {
  const reload = () => {
    pending.delete(client);
    return Promise.all([
      reloadBalances(client, ['spot', 'total'], { coins: 'active' }),
      reloadOpenLists(client),
      client.invalidateQueries({
        queryKey: [SPOT_ORDER_LISTS],
        predicate: (query) => !isOpenOrderList(query) && isAtRest(query),
      }),
    ]);
  };
  const reloaded =
    pending.get(client) ??
    new Promise<void>((resolve) => setTimeout(resolve, PAUSE_MS)).then(reload);
  pending.set(client, reloaded);
  return reloaded;
}

const reloadAfterMessages = afterMessages(reloadSpotAccount);

/** For after an order of the user's own was placed or cancelled, whatever came of it. */
export function useReloadSpotAccount() {
  const client = useQueryClient();
  return () => {
    void reloadSpotAccount(client);
    void openOrders.reload();
  };
}

/**
 * Keeps open orders right until the function that it answers is called, and asks for all that they
 * change. The "order" channel lists them only to who opens it: whoever subscribes to it for longer
 * follows them as well.
 */
export const followSpotAccount = (client: QueryClient) =>
  openOrders.follow(() => void reloadAfterMessages(client));

/**
 * Keeps spot balances and orders right while the page that calls this is shown: all of it is asked
 * for when an order is placed, filled or cancelled.
 */
export function useLiveSpotAccount() {
  useLiveBalances('spot');
  const client = useQueryClient();
  useEffect(() => followSpotAccount(client), [client]);

  const paused = !useIsSignedIn();
  usePolledLists(spotPrivateStream, [openOrders], { seconds: WITHOUT_STREAM, paused });
}
