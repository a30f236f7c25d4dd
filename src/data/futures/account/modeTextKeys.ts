import type { MarginMode, PositionSplitMode } from './FuturesPosition';
import type { PositionMode } from './FuturesUserConfig';

const COMBINED_MODE_TEXT_KEYS: Readonly<
  Record<MarginMode, Readonly<Record<PositionSplitMode, string>>>
> = {
  cross: { merged: 'trade_crossMerge', separate: 'trade_crossSplit' },
  isolated: { merged: 'trade_isolatedMerge', separate: 'trade_isolatedSplit' },
};

/** Returns the text key of a margin mode. With `splitMode`, the text names both modes. */
export function marginModeTextKey(
  marginMode: MarginMode,
  splitMode: PositionSplitMode | null,
): string {
  if (splitMode) return COMBINED_MODE_TEXT_KEYS[marginMode][splitMode];
  return marginMode === 'cross' ? 'trade_cross' : 'trade_isolated';
}

/**
 * Returns the text key of a position mode. In hedge mode, a contract can have a long and a short
 * position at the same time.
 */
export const positionModeTextKey = (mode: PositionMode) =>
  mode === 'oneWay' ? 'trade_oneWayMode' : 'trade_hedgeMode';
