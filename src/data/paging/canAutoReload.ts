import type { InfiniteData, Query } from '@tanstack/react-query';

type ListQuery = Pick<Query, 'state'>;

/** Number of pages that a list loads before the user scrolls: the first one and the next. */
export const INITIAL_PAGES = 2;

/** Lists that the user has scrolled since they were last reset to their first pages. */
export const scrolledLists = new WeakSet<ListQuery>();

/** Returns whether an older page is loading. Reloading the list now would cancel that. */
export const isLoadingMore = ({ state: { fetchStatus, fetchMeta } }: ListQuery): boolean =>
  fetchStatus === 'fetching' && Boolean(fetchMeta?.fetchMore);

/**
 * For automatic reloads: returns whether the list can be reloaded without disturbing a user who
 * reads older records. A list with low rows loads several pages for the first screen alone, so
 * many loaded pages don't mean that the user has scrolled. Queries without pages can always be
 * reloaded.
 */
export function canAutoReload(query: ListQuery): boolean {
  const { pages = [] } = (query.state.data ?? {}) as Partial<InfiniteData<unknown>>;
  return !isLoadingMore(query) && (pages.length <= INITIAL_PAGES || !scrolledLists.has(query));
}
