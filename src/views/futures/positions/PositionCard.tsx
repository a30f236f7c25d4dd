import type { FuturesPosition } from '@/data/futures/account';
import { toggleExpanded, useIsExpanded } from './expandedPositions';
import { LivePosition } from './LivePosition';
import { PositionActions } from './PositionActions';
import { PositionDetails } from './PositionDetails';

/**
 * An open position of the futures account with all that can be done about it. The page around it
 * keeps positions and orders right: `useLiveFuturesAccount()`, `useLiveFuturesOrders()`.
 */
export function PositionCard({ position }: { readonly position: FuturesPosition }) {
  const { id } = position;
  return (
    <LivePosition
      position={position}
      isExpanded={useIsExpanded(id)}
      onToggle={() => toggleExpanded(id)}
    >
      <PositionDetails position={position} />
      <PositionActions position={position} />
    </LivePosition>
  );
}
