import { type ReactNode, type Ref, useEffect, useEffectEvent, useRef } from 'react';
import { useText } from '@/texts';
import { LoadState } from '../LoadState/LoadState';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { PullToRefresh, type RefreshHandle } from '../PullToRefresh/PullToRefresh';
import { Spinner } from '../Spinner/Spinner';
import { findVerticalScroller } from '../scrolling/findVerticalScroller';
import { VirtualList, type VirtualListProps } from '../VirtualList/VirtualList';

interface PagedRefreshListProps<Item> extends Omit<PagedItemsProps<Item>, 'ref'> {
  /** Shown above the items, and scrolls with them. */
  header?: ReactNode;
  ref?: Ref<RefreshHandle> | undefined;
}

/**
 * List of records that scrolls by itself, reloads when the user pulls it down, and loads the next
 * page near its end.
 *
 *     <PagedRefreshList {...usePagedList(ordersQuery)} renderItem={…} rowHeight={72} />
 */
export const PagedRefreshList = <Item,>({ header, ref, ...list }: PagedRefreshListProps<Item>) => (
  <PullToRefresh ref={ref} onRefresh={list.refresh}>
    {header}
    <PagedItems {...list} />
  </PullToRefresh>
);

/** Accepts the result of `usePagedList` as it is. */
interface PagedItemsProps<Item> extends VirtualListProps<Item> {
  status: 'loading' | 'failed' | 'ready';
  /** `msg` is the message of the exchange for the user, if it has sent one. */
  error?: (Error & { msg?: string }) | null;
  hasMore: boolean;
  loadMoreFailed: boolean;
  /** Called repeatedly near the end of the list. Must do nothing while a page is loading. */
  loadMore: () => void;
  refresh: () => Promise<unknown>;
  /** Skeleton in the shape of the rows, shown while the first page is loading. */
  loading?: ReactNode;
  /** `EmptyState` with a suitable text and button. */
  empty?: ReactNode;
}

/**
 * Items of a list that is loaded page by page, for a screen that scrolls and refreshes as a whole.
 */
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

/** The next page is requested when the end of the list is this far below the visible part. */
const PRELOAD_DISTANCE = '600px';
const RETRY_INTERVAL_MS = 300;

interface ListEndProps {
  hasMore: boolean;
  loadMoreFailed: boolean;
  loadMore: () => void;
}

/** End of the list. Requests the next page, or shows that there are no more. */
function ListEnd({ hasMore, loadMoreFailed, loadMore }: ListEndProps) {
  const t = useText();
  const end = useRef<HTMLDivElement>(null);
  const load = useEffectEvent(loadMore);
  const isWaiting = hasMore && !loadMoreFailed;
  useEffect(() => {
    if (!end.current || !isWaiting) return;
    let timer = 0;
    const observer = new IntersectionObserver(
      ([entry]) => {
        clearInterval(timer);
        if (!entry?.isIntersecting) return;
        load();
        // Try again regularly: after a short page the end is still visible, and the list ignores
        // calls during a refresh.
        timer = window.setInterval(() => load(), RETRY_INTERVAL_MS);
      },
      { root: findVerticalScroller(end.current), rootMargin: PRELOAD_DISTANCE },
    );
    observer.observe(end.current);
    return () => {
      observer.disconnect();
      clearInterval(timer);
    };
  }, [isWaiting]);

  return (
    <div ref={end} className="flex h-12 items-center justify-center text-12 text-tertiary">
      {isWaiting && <Spinner size={16} />}
      {!hasMore && t('common_noMoreData')}
      {hasMore && loadMoreFailed && (
        <PressableSurface onClick={loadMore} className="h-11 rounded-lg px-4 text-accent">
          {t('common_loadError')}
        </PressableSurface>
      )}
    </div>
  );
}
