import type { ReactNode } from 'react';
import type { PagedList } from '@/data/paging';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';

interface RecordListProps<Item> extends PagedList<Item> {
  readonly renderItem: (item: Item) => ReactNode;
  readonly empty?: ReactNode;
  /**
   * Ignores taps on a card that has just moved into place, as they were meant for the card before.
   * For cards with buttons that act immediately.
   */
  readonly ignoresTapsOnMovedRows?: boolean;
}

/** List of cards that loads page by page. */
export const RecordList = <Item,>({ renderItem, ...list }: RecordListProps<Item>) => (
  <PagedRefreshList
    {...list}
    rowHeight={150}
    loading={<CardListSkeleton />}
    renderItem={(item) => <div className="px-4 pt-3">{renderItem(item)}</div>}
  />
);
