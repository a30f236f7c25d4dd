import type { Query, QueryClient } from '@tanstack/react-query';
import { RECENT_MS } from './recent';

interface PageStack {
  getState(): { readonly pages: readonly { readonly key: string }[] };
  subscribe(listener: () => void): () => void;
}

/**
 * What a page has shown stays as long as it is open, covered or not: whoever comes back finds it as he has left it.
 * What only closed pages have shown is forgotten once it is old: the next page would take it for today's, and a form
 * would write it back.
 */
export function mountClient(client: QueryClient, stack: PageStack): () => void {
  const cache = client.getQueryCache();
  const shownOn = new WeakMap<Query, Set<string>>();
  const openPages = () => stack.getState().pages.map(({ key }) => key);

  const note = (query: Query) =>
    shownOn.set(query, (shownOn.get(query) ?? new Set()).add(openPages().at(-1) ?? ''));

  client.mount();
  // The first views are there before this runs.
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
