import type { FuturesOrderBase, TargetKind } from '@/data/futures/orders';

export const TARGET_LABELS = {
  takeProfit: 'trade_takeProfit',
  stopLoss: 'trade_stopLoss',
} as const satisfies Record<TargetKind, string>;

/** Side of a position, or of an order that opens or closes one. */
export interface PositionSide {
  /** Whether the order opens a position. Undefined for a position. */
  readonly opens?: boolean | undefined;
  /** Buying opens a long position, or closes a short one. */
  readonly buys: boolean;
}

/**
 * Returns an empty object unless the exchange sends both fields, as one alone would be misleading.
 */
export const sideOfOrder = ({
  open,
  side,
}: Pick<FuturesOrderBase, 'open' | 'side'>): Partial<PositionSide> =>
  open && side ? { opens: open === 'OPEN', buys: side === 'BUY' } : {};

export function positionSideLabel({ opens, buys }: PositionSide): string {
  if (opens === undefined) return buys ? 'trade_long' : 'trade_short';
  if (opens) return buys ? 'trade_openLong' : 'trade_openShort';
  return buys ? 'trade_closeShort' : 'trade_closeLong';
}
