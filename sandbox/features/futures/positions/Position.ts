import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import type { Instrument } from '../../../markets/Instrument';

/** Settings of a contract that its orders and positions take over. */
export interface PositionSettings {
  readonly isCross: boolean;
  /**
   * Whether each order opens a position of its own, instead of adding to the one on the same side.
   */
  readonly isSeparate: boolean;
}

export interface Position extends PositionSettings {
  readonly id: number;
  readonly contract: Instrument;
  readonly side: Side;
  readonly openedAt: number;
  leverage: number;
  contracts: Decimal;
  entryPrice: Decimal;
  /** Sum of contracts × price, from which the average entry price is calculated. */
  entrySum: Decimal;
  margin: Decimal;
  /** Part of the margin that a bonus has paid. Null for positions of the user's own money. */
  bonusMargin: Decimal | null;
  /** Realised profit before fees and funding. Negative for a loss. */
  closeProfit: Decimal;
  /** Trading fees, as a negative amount. */
  tradeFee: Decimal;
  /** Funding. Negative if the user has paid more than received. */
  capitalFee: Decimal;
  closedContracts: Decimal;
  /** Sum of contracts × price of everything that has been closed. */
  closingSum: Decimal;
  /** Time at which the position was last closed, at least in part. Null if it never was. */
  closedAt: number | null;
}

/** Returns the side of the position that an order opens or closes. */
export const sideOf = ({ opens, buys }: { opens: boolean; buys: boolean }): Side =>
  opens === buys ? 'long' : 'short';

export const opposite = (side: Side): Side => (side === 'long' ? 'short' : 'long');
