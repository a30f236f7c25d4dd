import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import type { FuturesPosition } from './FuturesPosition';
import { findClosed, findMovedMargin, shownPosition } from './positions.lookUp';
import { separateSize } from './shownSize';

export type PositionChange =
  | 'addition'
  | 'partialClose'
  | 'margin'
  | 'trailingStop'
  /** Those of the whole position, and those for a part: each alone, or both with one tap. */
  | `${'whole' | 'part'} ${'takeProfit' | 'stopLoss' | 'both'}`;

/** Each kind of change waits only for its equal: `useIsSending(positionKey(id, 'margin'))`. */
export const positionKey = (id: string, change: PositionChange) => `position ${id} ${change}`;

/** Who wants out of all of it taps again while the answer is late. */
export const closingKey = (id: string) => `closed position ${id}`;

const closing = (key: string, body: object, find: LookUp): Action<unknown> => ({
  key,
  path: '/futures/api/order/close_all_position',
  body,
  read: anything,
  find,
});

function findOneClosed(position: FuturesPosition): LookUp {
  const { id, symbol, orderSide, mergeSplitMode } = position;
  const place = mergeSplitMode === 'merged' && { place: { symbol, orderSide } };
  return findClosed({ ids: [id], ...place, shown: shownPosition(position) });
}

/**
 * All of one position, at market. What waits to close it makes way. It can be closed once only, so a
 * second try does no harm. Those of another account, as of a copy, are looked up there: `find`.
 */
export function closingOf(
  position: FuturesPosition,
  find = findOneClosed(position),
): Action<unknown> {
  const { id: positionId, contractId } = position;
  const body = { ...(contractId && { contractId }), positionId };
  return { ...closing(closingKey(positionId), body, find), mayRepeat: true };
}

/** Every position of the account; `known` are those that the user has been told of. */
export const closingAllOf = (known: readonly FuturesPosition[]): Action<unknown> =>
  closing('all positions', {}, findClosed({ ids: known.map(({ id }) => id) }));

/** Puts margin into an isolated position; an amount below 0 takes it out. */
export function movingMargin(position: FuturesPosition, amount: string): Action<unknown> {
  const { id: positionId, contractId, symbol, openAmount, marginCoin } = position;
  const before = openAmount ?? '0';
  const volume = position.positionVolume;
  const shown = { coin: marginCoin, position: separateSize(position) };
  return {
    key: positionKey(positionId, 'margin'),
    path: '/futures/api/position/change_position_margin',
    body: { type: amount.startsWith('-') ? 2 : 1, contractId, positionId, amount },
    read: anything,
    find: findMovedMargin({ positionId, symbol, before, amount, volume, shown }),
  };
}
