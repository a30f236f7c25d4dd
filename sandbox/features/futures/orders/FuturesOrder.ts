import type { Decimal } from '@/lib/decimal';
import type { Instrument } from '../../../markets/Instrument';
import type { PositionSettings } from '../positions/Position';

/** Codes as in requests and records. Only the exchange itself places `liquidation` orders. */
export const OrderKind = {
  limit: 1,
  market: 2,
  ioc: 3,
  fok: 4,
  postOnly: 5,
  liquidation: 6,
} as const;
export type OrderKind = (typeof OrderKind)[keyof typeof OrderKind];

export const OrderStatus = { open: 1, filled: 2, partlyFilled: 3, cancelled: 4 } as const;

/** Take profit or stop loss that an order carries until it is filled. */
export interface Target {
  readonly triggerPrice: Decimal;
  readonly byMark: boolean;
  /** Null to close at market price. */
  readonly price: Decimal | null;
}

export interface AttachedTargets {
  readonly takeProfit: Target | null;
  readonly stopLoss: Target | null;
  /** Null if the targets apply to the whole position. */
  readonly contracts: Decimal | null;
}

export interface FuturesOrder extends PositionSettings {
  readonly id: string;
  readonly contract: Instrument;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly kind: OrderKind;
  readonly leverage: number;
  /** Fee rates of the user's level when the order was placed. */
  readonly fees: { readonly taker: string; readonly maker: string };
  readonly time: number;
  /** Null for market orders. */
  price: Decimal | null;
  contracts: Decimal;
  /** Value in the quote coin that an opening market order is placed for. Null for other orders. */
  readonly value: Decimal | null;
  /** Fraction of the margin that a bonus pays, or null without a bonus. */
  bonusShare: Decimal | null;
  positionId: number | null;
  targets: AttachedTargets | null;
  filled: Decimal;
  /** Value of the filled part in the quote coin. */
  filledValue: Decimal;
  fee: Decimal;
  profit: Decimal;
  isOpen: boolean;
  changedAt: number;
}

export interface FuturesFill {
  readonly id: number;
  readonly order: FuturesOrder;
  readonly price: Decimal;
  readonly contracts: Decimal;
  readonly fee: Decimal;
  readonly profit: Decimal;
  readonly isMaker: boolean;
  readonly time: number;
}

export const remainingOf = ({ contracts, filled }: FuturesOrder) => contracts.minus(filled);
