import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query';
import { type PagedQuery, rowIdOf } from './pagedQuery';
import { useReloadAtTop } from './useReloadAtTop';
import { useResetOnReopen } from './useResetOnReopen';

export interface PagedList<Item> {
  /** `failed` only if there is nothing to show. After later failures, the items stay. */
  readonly status: 'loading' | 'failed' | 'ready';
  readonly error: Error | null;
  readonly items: readonly Item[];
  /** Returns the React key of a row. */
  readonly idOf: (item: Item) => string;
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
  readonly loadMoreFailed: boolean;
  /** Does nothing while a page is loading. After a failure, requests the same page again. */
  readonly loadMore: () => void;
  /** Reloads the first page, which then replaces the whole list. Returns whether that succeeded. */
  readonly refresh: () => Promise<boolean>;
  /** Reports the index of the first visible item. */
  readonly onFirstVisibleChange: (index: number) => void;
}

/** Returns the total number of items at the exchange, loaded or not. Undefined if it is unknown. */
export function usePagedTotal<Item extends object>(query: PagedQuery<Item>) {
  const { data } = useInfiniteQuery({ ...query, select: ({ pages }) => pages.at(-1)?.total });
  useResetOnReopen(query.queryKey);
  return data;
}

export function usePagedList<Item extends object>(query: PagedQuery<Item>): PagedList<Item> {
  const client = useQueryClient();
  const list = useInfiniteQuery(query);
  const onFirstVisibleChange = useResetOnReopen(query.queryKey);
  useReloadAtTop(query);
  return {
    status: list.data ? 'ready' : list.isError ? 'failed' : 'loading',
    error: list.error,
    items: list.data ?? [],
    idOf: rowIdOf,
    hasMore: list.hasNextPage,
    isLoadingMore: list.isFetchingNextPage,
    loadMoreFailed: list.isFetchNextPageError,
    loadMore: () => {
      if (list.hasNextPage) void list.fetchNextPage({ cancelRefetch: false });
    },
    refresh: async () => {
      const filters = { queryKey: query.queryKey, exact: true };
      await client.cancelQueries(filters);
      // If the phone's clock was set back, the last response seems to be from the future, and would
      // never count as stale.
      await client.invalidateQueries({ ...filters, refetchType: 'none' });
      return client.infiniteQuery({ ...query, pages: 1, staleTime: 0 }).then(
        () => true,
        () => false,
      );
    },
    onFirstVisibleChange,
  };
}
