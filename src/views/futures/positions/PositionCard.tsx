import type { FuturesPosition } from '@/data/futures/account';
import { Card } from '@/ui-kit/Card/Card';
import { useIsExpanded } from './expandedPositions';
import { PositionActions } from './PositionActions';
import { PositionDetails } from './PositionDetails';
import { PositionSummary } from './PositionSummary';

/**
 * An open position with all that can be done about it. The page around it keeps positions and
 * orders right: `useLiveFuturesAccount()`, `useLiveFuturesOrders()`.
 */
export function PositionCard({ position }: { readonly position: FuturesPosition }) {
  const isExpanded = useIsExpanded(position.id);
  return (
    <Card className="">
      <PositionSummary position={position} isExpanded={isExpanded} />
      {isExpanded && (
        <div className="space-y-3 px-3 pt-1.5 pb-3">
          <PositionDetails position={position} />
          <PositionActions position={position} />
        </div>
      )}
    </Card>
  );
}
