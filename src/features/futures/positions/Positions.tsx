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
import { NothingHere } from '../account/NothingHere';
import { PositionListHeader } from './PositionListHeader';
import { filterPositions, type PositionFilter } from './positionFilter';

const idOf = ({ id }: FuturesPosition) => id;

/** What the user holds, of all contracts. */
export function Positions({ contract }: { readonly contract: Contract }) {
  const positions = useFuturesPositions();
  const hasAccount = useHasFuturesAccount();
  const [filter, setFilter] = useState<PositionFilter>('all');
  // The same answer has the positions and the balances.
  const { isError } = useFuturesAssets();
  if (!hasAccount || positions?.length === 0) return <NothingHere quote={contract.quote} />;
  if (!positions && isError) {
    return <FailedState onRetry={() => positionList.reload()} className="py-10" />;
  }
  if (!positions) return <CardListSkeleton cards={2} rows={1} className="py-3" />;
  const shown = filterPositions(positions, filter, contract.symbol);
  return (
    <>
      <PositionListHeader positions={positions} filter={filter} onFilter={setFilter} />
      <VirtualList
        items={shown}
        idOf={idOf}
        rowHeight={149}
        gap={12}
        isSteady
        renderItem={(position) => <PositionCard position={position} />}
      />
      {shown.length === 0 && <EmptyState compact />}
    </>
  );
}
