import { useState } from 'react';
import { useFuturesAssets } from '@/data/balances';
import {
  type Contract,
  positionList,
  useFuturesPositions,
  useHasFuturesAccount,
} from '@/data/futuresAccount';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { PositionCard } from '@/views/futures';
import { NothingHere } from '../account/NothingHere';
import { PositionListHeader } from './PositionListHeader';
import { filterPositions, type PositionFilter } from './positionFilter';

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
  if (!positions) return <CardListSkeleton cards={2} />;
  const shown = filterPositions(positions, filter, contract.symbol);
  return (
    <>
      <PositionListHeader positions={positions} filter={filter} onFilter={setFilter} />
      <div className="space-y-3 pb-4">
        {shown.map((position) => (
          <PositionCard key={position.id} position={position} />
        ))}
      </div>
      {shown.length === 0 && <EmptyState compact />}
    </>
  );
}
