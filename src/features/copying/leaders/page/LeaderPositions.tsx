import { leaderPositionsQuery } from '@/data/copying/leaders';
import { useFuturesPositions, useLiveFuturesAccount } from '@/data/futures/account';
import { useLiveFuturesOrders } from '@/data/futures/orders';
import { useLivePagedList } from '@/data/paging';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { PositionCard } from '@/views/futures';
import { useMissingPlaceholder } from '../../figures/useMissingPlaceholder';
import { LeaderPositionCard } from './LeaderPositionCard';

interface LeaderPositionsProps {
  readonly uid: string;
  /** Undefined until it is known whether the lead trader is the user. */
  readonly isOwn: boolean | undefined;
}

/**
 * Open positions of a lead trader. On the user's own page, these are their futures positions, with
 * buttons to trade them.
 */
export const LeaderPositions = ({ uid, isOwn }: LeaderPositionsProps) =>
  isOwn ? <OwnPositions /> : <OthersPositions uid={uid} />;

function OthersPositions({ uid }: { readonly uid: string }) {
  const missing = useMissingPlaceholder(uid);
  return (
    <PagedItems
      {...useLivePagedList(leaderPositionsQuery(uid))}
      rowHeight={150}
      loading={<CardListSkeleton cards={2} />}
      renderItem={(position) => (
        <div className="px-4 pt-3">
          <LeaderPositionCard position={position} missing={missing} />
        </div>
      )}
    />
  );
}

function OwnPositions() {
  useLiveFuturesAccount();
  useLiveFuturesOrders();
  const positions = useFuturesPositions();
  if (!positions) return <CardListSkeleton cards={2} />;
  if (positions.length === 0) return <EmptyState className="py-16" />;
  return (
    <div className="px-4 py-3">
      <VirtualList
        items={positions}
        idOf={({ id }) => id}
        rowHeight={149}
        gap={12}
        ignoresTapsOnMovedRows
        renderItem={(position) => <PositionCard position={position} />}
      />
    </div>
  );
}
