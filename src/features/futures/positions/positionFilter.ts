import type { FuturesPosition } from '@/data/futures/account';

/** In display order. */
export const FILTERS = [
  { filter: 'all', text: 'trade_all' },
  { filter: 'currentSymbol', text: 'trade_positionCurrentSymbol' },
  { filter: 'currentPosition', text: 'trade_positionCurrentPosition' },
  { filter: 'long', text: 'trade_positionShowLongOnly' },
  { filter: 'short', text: 'trade_positionShowShortOnly' },
] as const;

export type PositionFilter = (typeof FILTERS)[number]['filter'];

export function filterPositions(
  positions: readonly FuturesPosition[],
  filter: PositionFilter,
  currentSymbol: string,
): readonly FuturesPosition[] {
  // The first position of the list, whichever contract it belongs to.
  if (filter === 'currentPosition') return positions.slice(0, 1);
  return positions.filter(({ symbol, orderSide }) => {
    if (filter === 'all') return true;
    if (filter === 'currentSymbol') return symbol === currentSymbol;
    return (orderSide === 'BUY') === (filter === 'long');
  });
}
