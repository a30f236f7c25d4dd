import type { InfiniteData, Query } from '@tanstack/react-query';

type Asked = Pick<Query, 'state'>;

/** A list at rest has loaded the next page already. */
export const AT_REST = 2;

/** The lists in which somebody has gone on to older records since they began anew. */
export const goneOn = new WeakSet<Asked>();

/** Whether its reader waits for an older page: who reloads the list now drops that. */
export const isLoadingMore = ({ state: { fetchStatus, fetchMeta } }: Asked): boolean =>
  fetchStatus === 'fetching' && Boolean(fetchMeta?.fetchMore);

/**
 * For who reloads lists by itself. Whatever has no pages is at rest, too, and where rows are low the first
 * screen alone takes more of them.
 */
export function isAtRest(query: Asked): boolean {
  const { pages = [] } = (query.state.data ?? {}) as Partial<InfiniteData<unknown>>;
  return !isLoadingMore(query) && (pages.length <= AT_REST || !goneOn.has(query));
}
