import { useState } from 'react';
import { useFuturesAssets } from '@/data/assets/accounts';
import {
  type Contract,
  type FuturesPosition,
  positionList,
  useFuturesPositions,
} from '@/data/futures/account';
import { useHasFuturesAccount } from '@/session';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { PositionCard } from '@/views/futures';
import { EmptyFuturesAccount } from '../account/EmptyFuturesAccount';
import { PositionListHeader } from './PositionListHeader';
import { filterPositions, type PositionFilter } from './positionFilter';

const idOf = ({ id }: FuturesPosition) => id;

export function Positions({ contract }: { readonly contract: Contract }) {
  const positions = useFuturesPositions();
  const hasAccount = useHasFuturesAccount();
  const [filter, setFilter] = useState<PositionFilter>('all');
  // Balances come from the same endpoint: if they can't be loaded, neither can the positions.
  const { isError } = useFuturesAssets();
  if (!hasAccount || positions?.length === 0) return <EmptyFuturesAccount quote={contract.quote} />;
  if (!positions && isError) {
    return <FailedState onRetry={() => positionList.reload()} className="py-10" />;
  }
  if (!positions) return <CardListSkeleton cards={2} rows={1} className="py-3" />;
  const filteredPositions = filterPositions(positions, filter, contract.symbol);
  return (
    <>
      <PositionListHeader positions={positions} filter={filter} onFilter={setFilter} />
      <VirtualList
        items={filteredPositions}
        idOf={idOf}
        rowHeight={149}
        gap={12}
        ignoresTapsOnMovedRows
        renderItem={(position) => <PositionCard position={position} />}
      />
      {filteredPositions.length === 0 && <EmptyState compact />}
    </>
  );
}
