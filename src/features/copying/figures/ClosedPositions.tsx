import type { ClosedPosition } from '@/data/futures/records';
import { type PagedQuery, useLivePagedList } from '@/data/paging';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { ClosedPositionCard } from '@/views/futures';

interface ClosedPositionsProps {
  readonly of: PagedQuery<ClosedPosition>;
  /** Placeholder for figures that the exchange doesn't send. */
  readonly missing?: string;
}

/** Closed positions of a lead trader or a copy. The list scrolls with the page around it. */
export const ClosedPositions = ({ of: query, missing }: ClosedPositionsProps) => (
  <PagedItems
    {...useLivePagedList(query)}
    rowHeight={240}
    loading={<CardListSkeleton cards={2} />}
    renderItem={(position) => (
      <div className="px-4 pt-3">
        <ClosedPositionCard isFromCopyTrading position={position} {...(missing && { missing })} />
      </div>
    )}
  />
);
