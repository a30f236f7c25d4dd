import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { FuturesPosition } from './FuturesPosition';
import { marginChangeLookUp } from './positions.lookUp';
import { separatePositionSize } from './shownSize';

export type PositionChange =
  | 'addition'
  | 'partialClose'
  | 'margin'
  | 'trailingStop'
  /**
   * Take profit and stop loss, of the whole position or of a part of it. `both` if one tap changes
   * the two together.
   */
  | `${'whole' | 'part'} ${'takeProfit' | 'stopLoss' | 'both'}`;

/**
 * Returns the key for an action on a position: `useIsSending(positionActionKey(id, 'margin'))`.
 * Different kinds of changes can be pending at the same time.
 */
export const positionActionKey = (id: string, change: PositionChange) => `position ${id} ${change}`;

/**
 * Returns the action that adds margin to an isolated position, or removes it if `amount` is
 * negative.
 */
export function adjustMarginAction(position: FuturesPosition, amount: string): Action<unknown> {
  const { id: positionId, contractId, symbol, openAmount, marginCoin } = position;
  const before = openAmount ?? '0';
  const volume = position.positionVolume;
  const shown = { coin: marginCoin, position: separatePositionSize(position) };
  return {
    key: positionActionKey(positionId, 'margin'),
    path: '/futures/api/position/change_position_margin',
    body: { type: amount.startsWith('-') ? 2 : 1, contractId, positionId, amount },
    read: anything,
    lookUp: marginChangeLookUp({ positionId, symbol, before, amount, volume, shown }),
  };
}
