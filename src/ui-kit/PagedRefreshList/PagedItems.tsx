import type { ReactNode } from 'react';
import { LoadState } from '../LoadState/LoadState';
import { VirtualList, type VirtualListProps } from '../VirtualList/VirtualList';
import { ListEnd } from './ListEnd';

/** What `usePagedList` answers fits as it is. */
export interface PagedItemsProps<Item> extends VirtualListProps<Item> {
  status: 'loading' | 'failed' | 'ready';
  /** With a message for the user, when the exchange sent one. */
  error?: (Error & { msg?: string }) | null;
  hasMore: boolean;
  loadMoreFailed: boolean;
  /** Ignored while a page is on its way. */
  loadMore: () => void;
  refresh: () => Promise<unknown>;
  /** While the first page is on its way: a skeleton in the shape of the rows. */
  loading?: ReactNode;
  /** An `EmptyState` with the words and the way on that belong here. */
  empty?: ReactNode;
}

/** The items of a list that comes page by page, for a screen that scrolls and refreshes as a whole. */
export const PagedItems = <Item,>({
  status,
  error,
  hasMore,
  loadMoreFailed,
  loadMore,
  refresh,
  loading,
  empty,
  ...list
}: PagedItemsProps<Item>) => (
  <LoadState
    of={{ status, error, refresh, items: list.items }}
    isEmpty={(items) => items.length === 0 && !hasMore}
    loading={loading}
    empty={empty}
  >
    {() => (
      <>
        <VirtualList {...list} />
        <ListEnd hasMore={hasMore} loadMoreFailed={loadMoreFailed} loadMore={loadMore} />
      </>
    )}
  </LoadState>
);
