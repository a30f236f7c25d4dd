import type { MarginMode, PositionMode, PositionSplitMode } from '@/data/futures/account';
import type { FuturesOrderBase, TargetKind } from '@/data/futures/orders';

export const TARGET_WORDS = {
  takeProfit: 'trade_takeProfit',
  stopLoss: 'trade_stopLoss',
} as const satisfies Record<TargetKind, string>;

/** Which side it is: of a position, or of an order that opens or closes one. */
export interface PositionSide {
  /** Of an order: whether it opens. */
  readonly opens?: boolean | undefined;
  /** To buy opens a long position, or closes a short one. */
  readonly buys: boolean;
}

/** Nothing where the exchange doesn't say both: half of it would be misread. */
export const sideOfOrder = ({
  open,
  side,
}: Pick<FuturesOrderBase, 'open' | 'side'>): Partial<PositionSide> =>
  open && side ? { opens: open === 'OPEN', buys: side === 'BUY' } : {};

export function sideWord({ opens, buys }: PositionSide): string {
  if (opens === undefined) return buys ? 'trade_long' : 'trade_short';
  if (opens) return buys ? 'trade_openLong' : 'trade_openShort';
  return buys ? 'trade_closeShort' : 'trade_closeLong';
}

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
