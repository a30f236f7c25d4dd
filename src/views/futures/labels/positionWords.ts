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
