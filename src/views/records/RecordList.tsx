import type { ReactNode } from 'react';
import type { PagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';

interface RecordListProps<Item> extends PagedList<Item> {
  readonly renderItem: (item: Item) => ReactNode;
  readonly empty?: ReactNode;
  /** For cards with buttons that act at once. */
  readonly isSteady?: boolean;
}

/** Cards, page by page. */
export const RecordList = <Item,>({ renderItem, ...list }: RecordListProps<Item>) => (
  <PagedRefreshList
    {...list}
    rowHeight={150}
    loading={<CardListSkeleton />}
    renderItem={(item) => <div className="px-4 pt-3">{renderItem(item)}</div>}
  />
);
