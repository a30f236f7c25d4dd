import {
  hashKey,
  type InfiniteData,
  type Query,
  type QueryKey,
  useQueryClient,
} from '@tanstack/react-query';
import { type RefObject, useInsertionEffect, useRef } from 'react';
import { MAX_CACHED_AGE_MS } from '@/net/http';
import { canAutoReload, scrolledLists } from './canAutoReload';
import type { Page } from './pagedQuery';

/**
 * Components that have a list open, even if another page covers them, with the index of the first
 * visible record in each.
 */
const openLists = new WeakMap<Query, Set<RefObject<number>>>();

function openListsOf(query: Query) {
  const found = openLists.get(query) ?? new Set();
  openLists.set(query, found);
  return found;
}

/** Returns whether a user is reading older records, and would lose their place without them. */
export const isReadingOlder = (query: Query): boolean =>
  [...openListsOf(query)].some(({ current }) => current > 0);

/** Returns whether the last response contained no records. */
export const isListEmpty = ({ state }: Pick<Query, 'state'>): boolean => {
  const { pages = [] } = (state.data ?? {}) as Partial<InfiniteData<Page<unknown>>>;
  return pages.length > 0 && pages.every(({ items }) => items.length === 0);
};

/**
 * Resets a list to its first page when it is opened again. The user wants to see new records,
 * without waiting for older pages to reload.
 */
function resetReopenedList(query: Query) {
  if (openListsOf(query).size > 0) {
    // A page below still has this list open, and the user will return to their place in it.
    if (!canAutoReload(query)) query.invalidate();
    return;
  }
  scrolledLists.delete(query);
  const { pages = [], pageParams = [] } = (query.state.data ?? {}) as Partial<
    InfiniteData<unknown>
  >;
  if (pages.length < 2) return;
  query.setState({ data: { pages: pages.slice(0, 1), pageParams: pageParams.slice(0, 1) } });
}

/**
 * Keeps a list unchanged while a component has it open, and resets it to the first page when it is
 * opened again. Uses an insertion effect, because React doesn't clean it up while the page is only
 * hidden. Returns the function that reports the index of the first visible record.
 */
export function useResetOnReopen(queryKey: QueryKey) {
  const cache = useQueryClient().getQueryCache();
  const hash = hashKey(queryKey);
  const firstVisibleIndex = useRef(0);
  useInsertionEffect(() => {
    const query = cache.get(hash);
    if (!query) return;
    resetReopenedList(query);
    openListsOf(query).add(firstVisibleIndex);
    return () => {
      openListsOf(query).delete(firstVisibleIndex);
      // A user who misses a new record in an old list may pay a second time. An old empty list
      // would mislead them immediately, so it isn't cached at all.
      const cacheTimeMs = isListEmpty(query) ? 0 : MAX_CACHED_AGE_MS;
      setTimeout(() => openListsOf(query).size > 0 || cache.remove(query), cacheTimeMs);
    };
  }, [cache, hash]);
  return (index: number) => {
    firstVisibleIndex.current = index;
    const query = cache.get(hash);
    if (query && index > 0) scrolledLists.add(query);
  };
}
