import type { InfiniteData, Query } from '@tanstack/react-query';

type Asked = Pick<Query, 'state'>;

/** A list at rest has loaded the next page already. */
export const AT_REST = 2;

/** Whether its reader waits for an older page: who reloads the list now drops that. */
export const isLoadingMore = ({ state: { fetchStatus, fetchMeta } }: Asked): boolean =>
  fetchStatus === 'fetching' && Boolean(fetchMeta?.fetchMore);

/** For who reloads lists by itself. Whatever has no pages is at rest, too. */
export const isAtRest = (query: Asked): boolean =>
  !isLoadingMore(query) &&
  ((query.state.data as Partial<InfiniteData<unknown>> | null)?.pages?.length ?? 0) <= AT_REST;
