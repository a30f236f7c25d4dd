import type { FuturesPosition } from '@/data/futures/account';
import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import { allPositionsClosedLookUp, closedPositionLookUp } from './closedPositions.lookUp';

/**
 * Returns the key for closing a whole position. No other action uses it, so closing never waits for
 * another change of the position.
 */
export const closePositionKey = (id: string) => `closed position ${id}`;

const createCloseAction = (key: string, body: object, lookUp: LookUp): Action<unknown> => ({
  key,
  path: '/futures/api/order/close_all_position',
  body,
  read: anything,
  lookUp,
});

/**
 * Returns the action that closes a whole position at market price, and cancels its open closing
 * orders. Sending it twice does no harm, as a position can be closed only once. `lookUp` is for
 * positions of another account, as in copy trading.
 */
export function closePositionAction(
  position: FuturesPosition,
  lookUp = closedPositionLookUp(position),
): Action<unknown> {
  const { id: positionId, contractId } = position;
  const body = { ...(contractId && { contractId }), positionId };
  return { ...createCloseAction(closePositionKey(positionId), body, lookUp), mayRepeat: true };
}

/** Returns the action that closes all positions of the account. */
export const closeAllPositionsAction = (
  displayedPositions: readonly FuturesPosition[],
): Action<unknown> =>
  createCloseAction('all positions', {}, allPositionsClosedLookUp(displayedPositions));
