import { type Decimal, divideDecimals, toDecimalOrZero } from '@/lib/decimal';
import type { Millis } from '../units';

/** One candle as it arrived: prices and amounts keep every digit. */
export interface CandleModel {
  /** When it opened. */
  readonly time: Millis;
  readonly open: string;
  readonly high: string;
  readonly low: string;
  readonly close: string;
  readonly volume: string;
  /** The traded value, where the exchange tells it. */
  readonly turnover?: string | null;
  readonly confirm?: string | null;
}

export const candleChange = ({ open, close }: CandleModel): Decimal =>
  toDecimalOrZero(close).minus(toDecimalOrZero(open));

/** A fraction of the opening price: 0.01 is one percent. */
export const candleChangeRate = (candle: CandleModel): Decimal =>
  divideDecimals(candleChange(candle), toDecimalOrZero(candle.open));

export const candleRange = ({ high, low }: CandleModel): Decimal =>
  toDecimalOrZero(high).minus(toDecimalOrZero(low));

/** Measured against the close of the candle before. */
export const candleRangeRate = (candle: CandleModel, previous: CandleModel): Decimal =>
  divideDecimals(candleRange(candle), toDecimalOrZero(previous.close));

/** An order of the user's that was filled, shown on the candle of that time. */
export interface TradeMark {
  readonly time: Millis;
  readonly side: 'buy' | 'sell';
  readonly id: string;
}
