import type { MarginMode, PositionSplitMode } from './FuturesPosition';
import type { PositionMode } from './FuturesUserConfig';

const MODE_WORDS: Readonly<Record<MarginMode, Readonly<Record<PositionSplitMode, string>>>> = {
  cross: { merged: 'trade_crossMerge', separate: 'trade_crossSplit' },
  isolated: { merged: 'trade_isolatedMerge', separate: 'trade_isolatedSplit' },
};

/** With the split mode both are said in one. */
export function marginModeWord(
  marginMode: MarginMode,
  splitMode: PositionSplitMode | null,
): string {
  if (splitMode) return MODE_WORDS[marginMode][splitMode];
  return marginMode === 'cross' ? 'trade_cross' : 'trade_isolated';
}

/** Whether a contract can be held on both sides at once. */
export const positionModeWord = (mode: PositionMode) =>
  mode === 'oneWay' ? 'trade_oneWayMode' : 'trade_hedgeMode';
