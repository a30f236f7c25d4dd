import type { Query, QueryClient } from '@tanstack/react-query';
import { RECENT_MS } from './recent';

interface PageStack {
  getState(): { readonly pages: readonly { readonly key: string }[] };
  subscribe(listener: () => void): () => void;
}

/**
 * Keeps the data that a page has displayed while the page is open, even if it is covered, so that
 * users find it unchanged when they return. Removes data of closed pages that is older than
 * `RECENT_MS`: the next page would display it as if it were current, and a form could save it
 * again.
 */
export function retainPageData(client: QueryClient, stack: PageStack): () => void {
  const cache = client.getQueryCache();
  const shownOn = new WeakMap<Query, Set<string>>();
  const openPages = () => stack.getState().pages.map(({ key }) => key);

  const note = (query: Query) =>
    shownOn.set(query, (shownOn.get(query) ?? new Set()).add(openPages().at(-1) ?? ''));

  client.mount();
  // The first components are already mounted when this runs.
  cache.findAll({ type: 'active' }).forEach(note);
  const stops = [
    cache.subscribe(({ type, query }) => type === 'observerAdded' && note(query)),
    stack.subscribe(() => {
      const open = openPages();
      for (const query of cache.findAll({ type: 'inactive', fetchStatus: 'idle' })) {
        const isOld = Math.abs(Date.now() - query.state.dataUpdatedAt) > RECENT_MS;
        const pages = shownOn.get(query);
        if (isOld && !open.some((page) => pages?.has(page))) cache.remove(query);
      }
    }),
    () => client.unmount(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
