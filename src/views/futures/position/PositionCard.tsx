import type { FuturesPosition } from '@/data/futuresAccount';
import { Card } from '@/ui-kit/Card/Card';
import { useIsExpanded } from './expandedPositions';
import { PositionActions } from './PositionActions';
import { PositionDetails } from './PositionDetails';
import { PositionSummary } from './PositionSummary';

interface PositionCardProps {
  readonly position: FuturesPosition;
  /** Shows the result to others; without it there is no button for that. */
  readonly onShare?: ((position: FuturesPosition) => void) | undefined;
}

/**
 * An open position with all that can be done about it. The page around it keeps positions and
 * orders right: `useLiveFuturesAccount()`, `useLiveFuturesOrders()`.
 */
export function PositionCard({ position, onShare }: PositionCardProps) {
  const isExpanded = useIsExpanded(position.id);
  return (
    <Card className="">
      <PositionSummary
        position={position}
        isExpanded={isExpanded}
        onShare={onShare && (() => onShare(position))}
      />
      {isExpanded && (
        <div className="space-y-3 px-3 pt-1.5 pb-3">
          <PositionDetails position={position} />
          <PositionActions position={position} />
        </div>
      )}
    </Card>
  );
}
