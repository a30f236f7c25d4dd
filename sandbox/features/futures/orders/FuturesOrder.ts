import type { Decimal } from '@/lib/decimal';
import type { Instrument } from '../../../markets/Instrument';
import type { Manner } from '../positions/Position';

/** As the records number them. */
export const OrderKind = { limit: 1, market: 2, ioc: 3, fok: 4, postOnly: 5, forced: 6 } as const;
export type OrderKind = (typeof OrderKind)[keyof typeof OrderKind];

export const OrderStatus = { open: 1, filled: 2, partlyFilled: 3, cancelled: 4 } as const;

/** A target that an order carries until it is filled. */
export interface Target {
  readonly trigger: Decimal;
  readonly byMark: boolean;
  /** Null for the market's price. */
  readonly price: Decimal | null;
}

export interface AttachedTargets {
  readonly takeProfit: Target | null;
  readonly stopLoss: Target | null;
  /** Null where they are for the whole position. */
  readonly contracts: Decimal | null;
}

export interface FuturesOrder extends Manner {
  readonly id: string;
  readonly contract: Instrument;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly kind: OrderKind;
  readonly leverage: number;
  /** Those of the user's level when it was placed. */
  readonly fees: { readonly taker: string; readonly maker: string };
  readonly time: number;
  /** Null for the market's price. */
  price: Decimal | null;
  contracts: Decimal;
  /** What an opening order at market is for, in the quote coin. */
  readonly value: Decimal | null;
  /** The part of its margin that a bonus pays; null where no bonus takes part. */
  bonusShare: Decimal | null;
  positionId: number | null;
  targets: AttachedTargets | null;
  filled: Decimal;
  /** The value of what has been filled. */
  money: Decimal;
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
