import { type ReactNode, type Ref, useEffect, useEffectEvent, useRef } from 'react';
import { useText } from '@/texts';
import { LoadState } from '../LoadState/LoadState';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { PullToRefresh, type RefreshHandle } from '../PullToRefresh/PullToRefresh';
import { Spinner } from '../Spinner/Spinner';
import { verticalScroller } from '../scrolling/verticalScroller';
import { VirtualList, type VirtualListProps } from '../VirtualList/VirtualList';

interface PagedRefreshListProps<Item> extends Omit<PagedItemsProps<Item>, 'ref'> {
  /** Scrolls with the items, above them. */
  header?: ReactNode;
  ref?: Ref<RefreshHandle> | undefined;
}

/**
 * A list of records that scrolls by itself, reloads when it is drawn down and asks for the next page
 * near its end:
 *
 *     <PagedRefreshList {...usePagedList(orders)} renderItem={…} rowHeight={72} />
 */
export const PagedRefreshList = <Item,>({ header, ref, ...list }: PagedRefreshListProps<Item>) => (
  <PullToRefresh ref={ref} onRefresh={list.refresh}>
    {header}
    <PagedItems {...list} />
  </PullToRefresh>
);

/** What `usePagedList` answers fits as it is. */
interface PagedItemsProps<Item> extends VirtualListProps<Item> {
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

/** The next page is asked for so far before its place comes into view. */
const AHEAD = '600px';
const AGAIN_MS = 300;

interface ListEndProps {
  hasMore: boolean;
  loadMoreFailed: boolean;
  loadMore: () => void;
}

/** Below the last item: asks for the next page, or says that there is none. */
function ListEnd({ hasMore, loadMoreFailed, loadMore }: ListEndProps) {
  const t = useText();
  const end = useRef<HTMLDivElement>(null);
  const load = useEffectEvent(loadMore);
  const isWaiting = hasMore && !loadMoreFailed;
  useEffect(() => {
    if (!end.current || !isWaiting) return;
    let again = 0;
    const view = new IntersectionObserver(
      ([entry]) => {
        clearInterval(again);
        if (!entry?.isIntersecting) return;
        load();
        // A short page leaves the end in view, and during a refresh the list takes no orders.
        again = window.setInterval(() => load(), AGAIN_MS);
      },
      { root: verticalScroller(end.current), rootMargin: AHEAD },
    );
    view.observe(end.current);
    return () => {
      view.disconnect();
      clearInterval(again);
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
