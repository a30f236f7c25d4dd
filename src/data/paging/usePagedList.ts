import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query';
import { type PagedQuery, rowIdOf } from './pagedQuery';
import { useBeginning } from './useBeginning';
import { useOpened } from './useOpened';

export interface PagedList<Item> {
  /** `failed` only while there is nothing to show; later failures leave the items in place. */
  readonly status: 'loading' | 'failed' | 'ready';
  readonly error: Error | null;
  readonly items: readonly Item[];
  /** Tells the rows apart. */
  readonly idOf: (item: Item) => string;
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
  readonly loadMoreFailed: boolean;
  /** Ignored while a page is on its way; after a failure it asks for the same page again. */
  readonly loadMore: () => void;
  /** Starts over with the first page. Answers whether it arrived; until then the old list stays. */
  readonly refresh: () => Promise<boolean>;
  /** Hears which of them is the first in view. */
  readonly onFirstChange: (index: number) => void;
}

/** How many items the exchange has, loaded or not; undefined while nobody knows. */
export function usePagedTotal<Item extends object>(query: PagedQuery<Item>) {
  const { data } = useInfiniteQuery({ ...query, select: ({ pages }) => pages.at(-1)?.total });
  useOpened(query.queryKey);
  return data;
}

export function usePagedList<Item extends object>(query: PagedQuery<Item>): PagedList<Item> {
  const client = useQueryClient();
  const list = useInfiniteQuery(query);
  const onFirstChange = useOpened(query.queryKey);
  useBeginning(query);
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
      // By a clock that was set back the last answer is of the future, and never old.
      await client.invalidateQueries({ ...filters, refetchType: 'none' });
      return client.infiniteQuery({ ...query, pages: 1, staleTime: 0 }).then(
        () => true,
        () => false,
      );
    },
    onFirstChange,
  };
}
