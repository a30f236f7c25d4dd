import type { Decimal } from '@/lib/decimal';
import type { Instrument } from '../../../markets/Instrument';
import type { PositionSettings } from '../positions/Position';
import type { OrderKind } from './FuturesOrder';

export const TriggerKind = {
  stopLoss: 1,
  takeProfit: 2,
  plannedAbove: 3,
  plannedBelow: 4,
  trailing: 6,
} as const;
export type TriggerKind = (typeof TriggerKind)[keyof typeof TriggerKind];

export const TriggerStatus = {
  waiting: 0,
  expired: 1,
  triggered: 2,
  failed: 3,
  cancelled: 4,
} as const;
export type TriggerStatus = (typeof TriggerStatus)[keyof typeof TriggerStatus];

/**
 * Distance that the price may move back from its best value before a trailing stop fires: a
 * fraction if `isRatio`, otherwise an amount in the quote coin.
 */
export interface TrailingStop {
  readonly isRatio: boolean;
  readonly distance: Decimal;
  best: Decimal;
}

/**
 * Order that waits for its trigger price. Either a planned order (`plannedAbove`, `plannedBelow`),
 * which opens or closes a position like any other order, or a target: the take profit, stop loss or
 * trailing stop of a position.
 */
export interface TriggerOrder extends PositionSettings {
  readonly id: string;
  readonly contract: Instrument;
  readonly kind: TriggerKind;
  /** Kind of the order that is placed when the trigger fires. */
  readonly orderKind: OrderKind;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly leverage: number;
  /** Whether a bonus pays a part of the margin. `bonusShare` is that part, as a fraction. */
  readonly usesBonus?: boolean;
  readonly bonusShare: Decimal | null;
  readonly byMark: boolean;
  readonly time: number;
  readonly expiresAt: number;
  triggerPrice: Decimal;
  price: Decimal | null;
  /** Number of contracts, or a value in the quote coin if it opens a position at market price. */
  volume: Decimal;
  /** Position that a target belongs to; null for planned orders. */
  readonly positionId: number | null;
  /** Whether a target closes only a part of its position. */
  readonly isPart: boolean;
  /** Whether the target came with an order, and covers only the contracts of that order. */
  readonly isOfOrder: boolean;
  readonly trail: TrailingStop | null;
  status: TriggerStatus;
  /** Reason why the order has ended (see `EndReason`). */
  endReason: number;
  changedAt: number;
}
