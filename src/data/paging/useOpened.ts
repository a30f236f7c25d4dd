import {
  hashKey,
  type InfiniteData,
  type Query,
  type QueryKey,
  useQueryClient,
} from '@tanstack/react-query';
import { useInsertionEffect } from 'react';
import { RECENT_MS } from '@/net/http';
import { AT_REST, isAtRest } from './isAtRest';
import type { Page } from './pagedQuery';

/** How many have it open, covered or not. */
const openings = new WeakMap<Query, number>();

const countOpening = (query: Query, change: 1 | -1) =>
  openings.set(query, (openings.get(query) ?? 0) + change);

/** Whether the last answer was that there are no records. */
export const isNone = ({ state }: Pick<Query, 'state'>): boolean => {
  const { pages = [] } = (state.data ?? {}) as Partial<InfiniteData<Page<unknown>>>;
  return pages.length > 0 && pages.every(({ items }) => items.length === 0);
};

/** Only the first ones: the others come again as somebody scrolls. */
function keepPages(query: Query, count: number) {
  const { pages = [], pageParams = [] } = (query.state.data ?? {}) as Partial<
    InfiniteData<unknown>
  >;
  if (pages.length <= count) return;
  const data = { pages: pages.slice(0, count), pageParams: pageParams.slice(0, count) };
  query.setState({ data });
}

/** Whoever opens it wants what is new, and isn't waiting for what somebody has read before. */
function beginAnew(query: Query) {
  if (openings.get(query)) {
    // Below another page somebody will come back to his place.
    if (!isAtRest(query)) query.invalidate();
    return;
  }
  keepPages(query, 1);
}

/**
 * A list stays as it is while somebody has it open, and whoever opens it after that begins with its first page.
 * Unlike other effects this kind also lasts while its page is covered.
 */
export function useOpened(queryKey: QueryKey) {
  const client = useQueryClient();
  const cache = client.getQueryCache();
  const hash = hashKey(queryKey);
  useInsertionEffect(() => {
    const query = cache.get(hash);
    if (!query) return;
    beginAnew(query);
    countOpening(query, 1);
    return () => {
      countOpening(query, -1);
      // Who misses a new record in an old list pays a second time, and who reads that there is none does so at once.
      const keptFor = isNone(query) ? 0 : RECENT_MS;
      setTimeout(() => openings.get(query) || cache.remove(query), keptFor);
    };
  }, [cache, hash]);
  // Whoever is back at the beginning wants what is new, too.
  return (first: number) => {
    const query = cache.get(hash);
    if (first > 0 || !query || isAtRest(query)) return;
    const { data } = query.state;
    keepPages(query, AT_REST);
    const filters = { queryKey: query.queryKey, exact: true };
    // Without an answer he goes on reading what was there.
    client.refetchQueries(filters, { throwOnError: true }).catch(() => query.setState({ data }));
  };
}
