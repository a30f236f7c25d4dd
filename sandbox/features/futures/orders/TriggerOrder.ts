import type { Decimal } from '@/lib/decimal';
import type { Instrument } from '../../../markets/Instrument';
import type { Manner } from '../positions/Position';
import type { OrderKind } from './FuturesOrder';

export const TriggerKind = {
  stopLoss: 1,
  takeProfit: 2,
  planAbove: 3,
  planBelow: 4,
  trailing: 6,
} as const;
export type TriggerKind = (typeof TriggerKind)[keyof typeof TriggerKind];

export const TriggerStatus = { waiting: 0, expired: 1, fired: 2, failed: 3, cancelled: 4 } as const;
export type TriggerStatus = (typeof TriggerStatus)[keyof typeof TriggerStatus];

/** How far the price may fall back from the best one. */
export interface Trail {
  readonly isRatio: boolean;
  readonly distance: Decimal;
  best: Decimal;
}

/** An order that waits for a price: a planned one, or a target of a position. */
export interface TriggerOrder extends Manner {
  readonly id: string;
  readonly contract: Instrument;
  readonly kind: TriggerKind;
  /** What it becomes when it fires. */
  readonly orderKind: OrderKind;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly leverage: number;
  /** As with orders: what it opens may be paid in part by a bonus. */
  readonly usesBonus?: boolean;
  readonly bonusShare: Decimal | null;
  readonly byMark: boolean;
  readonly time: number;
  readonly expiresAt: number;
  trigger: Decimal;
  price: Decimal | null;
  /** Contracts; the value of a planned order that opens at market. */
  volume: Decimal;
  /** Null for a planned order. */
  readonly positionId: number | null;
  /** False where it closes all of its position. */
  readonly isPart: boolean;
  /** Came with an order, for just as much. */
  readonly isOfOrder: boolean;
  readonly trail: Trail | null;
  status: TriggerStatus;
  /** Why it has ended, as the records number it. */
  memo: number;
  changedAt: number;
}
