import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import type { Instrument } from '../../../markets/Instrument';

/** What an order or a position takes from the settings of its contract. */
export interface Manner {
  readonly isCross: boolean;
  /** Each order makes a position of its own. */
  readonly isSeparate: boolean;
}

export interface Position extends Manner {
  readonly id: number;
  readonly contract: Instrument;
  readonly side: Side;
  readonly openedAt: number;
  leverage: number;
  contracts: Decimal;
  entryPrice: Decimal;
  /** Contracts times prices, of which the average is taken. */
  entrySum: Decimal;
  margin: Decimal;
  /** What a bonus has put into the margin; null for a position of the user's own money. */
  byBonus: Decimal | null;
  /** What was paid is negative. */
  closeProfit: Decimal;
  tradeFee: Decimal;
  capitalFee: Decimal;
  closedContracts: Decimal;
  /** Of what has been closed: contracts times prices. */
  closingSum: Decimal;
  closedAt: number | null;
}

/** The side of the position that an order opens or closes. */
export const sideOf = ({ opens, buys }: { opens: boolean; buys: boolean }): Side =>
  opens === buys ? 'long' : 'short';

export const opposite = (side: Side): Side => (side === 'long' ? 'short' : 'long');
