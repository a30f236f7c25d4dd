import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Instrument } from '../../markets/Instrument';

export type Side = 'BUY' | 'SELL';

/** Values of `status` in the order records and in the filters of the lists. */
export const OrderStatus = { open: 1, filled: 2, partlyFilled: 3, cancelled: 4 } as const;
export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus];

export interface SpotOrder {
  readonly id: string;
  readonly account: Account;
  readonly pair: Instrument;
  readonly side: Side;
  /** Null for a market order. */
  readonly price: Decimal | null;
  /** In the base coin. Null for a market buy, which is for an amount of the quote coin. */
  readonly volume: Decimal | null;
  readonly time: number;
  filled: Decimal;
  /** Total price of the filled part, in the quote coin. */
  filledValue: Decimal;
  /** Amount that is still frozen for the order, in the coin that it spends. */
  frozen: Decimal;
  isOpen: boolean;
  /**
   * Whether the market had already reached the order's price when the order was placed. Such an
   * order keeps taking offers from the book until the market moves away.
   */
  isMarketable: boolean;
}

export interface SpotFill {
  readonly id: number;
  readonly order: SpotOrder;
  readonly price: Decimal;
  readonly quantity: Decimal;
  /** In the coin that was received. */
  readonly fee: Decimal;
  readonly time: number;
}

export const spentCoin = ({ side, pair }: SpotOrder) =>
  side === 'BUY' ? pair.quote : pair.coin.name;

export const receivedCoin = ({ side, pair }: SpotOrder) =>
  side === 'BUY' ? pair.coin.name : pair.quote;

/** Returns the quantity that the order can still buy or sell at this price. */
export function remainingQuantityAt(
  { volume, filled, frozen, pair }: SpotOrder,
  price: Decimal,
): Decimal {
  if (volume) return volume.minus(filled);
  return frozen.div(price).toDecimalPlaces(pair.volumeDecimals, Decimal.ROUND_DOWN);
}

export function statusOf({ isOpen, volume, filled }: SpotOrder): OrderStatus {
  if (isOpen) return filled.isZero() ? OrderStatus.open : OrderStatus.partlyFilled;
  return filled.isZero() || filled.lt(volume ?? 0) ? OrderStatus.cancelled : OrderStatus.filled;
}
