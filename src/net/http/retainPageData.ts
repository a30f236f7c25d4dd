import type { Query, QueryClient } from '@tanstack/react-query';
import { MAX_CACHED_AGE_MS } from './cacheTimes';

interface PageStack {
  getState(): { readonly pages: readonly { readonly key: string }[] };
  subscribe(listener: () => void): () => void;
}

/**
 * Keeps the data that a page has displayed while the page is open, even if it is covered, so that
 * users find it unchanged when they return. Removes data of closed pages that is older than
 * `MAX_CACHED_AGE_MS`: the next page would display it as if it were current, and a form could save
 * it again.
 */
export function retainPageData(client: QueryClient, stack: PageStack): () => void {
  const cache = client.getQueryCache();
  const pagesByQuery = new WeakMap<Query, Set<string>>();
  const openPages = () => stack.getState().pages.map(({ key }) => key);

  const recordPage = (query: Query) =>
    pagesByQuery.set(query, (pagesByQuery.get(query) ?? new Set()).add(openPages().at(-1) ?? ''));

  client.mount();
  // The first components are already mounted when this runs.
  cache.findAll({ type: 'active' }).forEach(recordPage);
  const stops = [
    cache.subscribe(({ type, query }) => type === 'observerAdded' && recordPage(query)),
    stack.subscribe(() => {
      const openKeys = openPages();
      for (const query of cache.findAll({ type: 'inactive', fetchStatus: 'idle' })) {
        const isOld = Math.abs(Date.now() - query.state.dataUpdatedAt) > MAX_CACHED_AGE_MS;
        const pages = pagesByQuery.get(query);
        if (isOld && !openKeys.some((page) => pages?.has(page))) cache.remove(query);
      }
    }),
    () => client.unmount(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
