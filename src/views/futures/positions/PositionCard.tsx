import type { FuturesPosition } from '@/data/futures/account';
import { toggleExpanded, useIsExpanded } from './expandedPositions';
import { LivePosition } from './LivePosition';
import { PositionActions } from './PositionActions';
import { PositionDetails } from './PositionDetails';

/**
 * Open position with its figures and actions. The page must call `useLiveFuturesAccount()` and
 * `useLiveFuturesOrders()`, which keep positions and orders up to date.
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
