import type { ReactNode, Ref } from 'react';
import { PullToRefresh, type RefreshHandle } from '../PullToRefresh/PullToRefresh';
import { PagedItems, type PagedItemsProps } from './PagedItems';

interface PagedRefreshListProps<Item> extends Omit<PagedItemsProps<Item>, 'ref'> {
  /** Scrolls with the items, above them. */
  header?: ReactNode;
  ref?: Ref<RefreshHandle> | undefined;
}

/**
 * A list of records that scrolls by itself, reloads when it is drawn down and asks for the next page
 * near its end:
 *
 *     <PagedRefreshList {...usePagedList(orders)} idOf={…} renderItem={…} rowHeight={72} />
 */
export const PagedRefreshList = <Item,>({ header, ref, ...list }: PagedRefreshListProps<Item>) => (
  <PullToRefresh ref={ref} onRefresh={list.refresh}>
    {header}
    <PagedItems {...list} />
  </PullToRefresh>
);
