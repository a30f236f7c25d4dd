import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { FuturesPosition } from './FuturesPosition';
import { findMovedMargin } from './positions.lookUp';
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
