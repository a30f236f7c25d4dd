import {
  hashKey,
  type InfiniteData,
  type Query,
  type QueryKey,
  useQueryClient,
} from '@tanstack/react-query';
import { type RefObject, useInsertionEffect, useRef } from 'react';
import { RECENT_MS } from '@/net/http';
import { goneOn, isAtRest } from './isAtRest';
import type { Page } from './pagedQuery';

/** Who has it open, covered or not: the first record in view of each. */
const openings = new WeakMap<Query, Set<RefObject<number>>>();

function openingsOf(query: Query) {
  const found = openings.get(query) ?? new Set();
  openings.set(query, found);
  return found;
}

/** Whether somebody is at older records now, and would lose his place without them. */
export const isAtOlder = (query: Query): boolean =>
  [...openingsOf(query)].some(({ current }) => current > 0);

/** Whether the last answer was that there are no records. */
export const isNone = ({ state }: Pick<Query, 'state'>): boolean => {
  const { pages = [] } = (state.data ?? {}) as Partial<InfiniteData<Page<unknown>>>;
  return pages.length > 0 && pages.every(({ items }) => items.length === 0);
};

/** Whoever opens it wants what is new, and isn't waiting for what somebody has read before. */
function beginAnew(query: Query) {
  if (openingsOf(query).size > 0) {
    // Below another page somebody will come back to his place.
    if (!isAtRest(query)) query.invalidate();
    return;
  }
  goneOn.delete(query);
  const { pages = [], pageParams = [] } = (query.state.data ?? {}) as Partial<
    InfiniteData<unknown>
  >;
  if (pages.length < 2) return;
  query.setState({ data: { pages: pages.slice(0, 1), pageParams: pageParams.slice(0, 1) } });
}

/**
 * A list stays as it is while somebody has it open, and whoever opens it after that begins with its first page.
 * Unlike other effects this kind also lasts while its page is covered. Answers where to say which record is the
 * first in view.
 */
export function useOpened(queryKey: QueryKey) {
  const cache = useQueryClient().getQueryCache();
  const hash = hashKey(queryKey);
  const first = useRef(0);
  useInsertionEffect(() => {
    const query = cache.get(hash);
    if (!query) return;
    beginAnew(query);
    openingsOf(query).add(first);
    return () => {
      openingsOf(query).delete(first);
      // Who misses a new record in an old list pays a second time, and who reads that there is none does so at once.
      const keptFor = isNone(query) ? 0 : RECENT_MS;
      setTimeout(() => openingsOf(query).size > 0 || cache.remove(query), keptFor);
    };
  }, [cache, hash]);
  return (index: number) => {
    first.current = index;
    const query = cache.get(hash);
    if (query && index > 0) goneOn.add(query);
  };
}
