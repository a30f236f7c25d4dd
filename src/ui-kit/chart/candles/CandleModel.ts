import { type Decimal, divideDecimals, toDecimalOrZero } from '@/lib/decimal';
import type { Millis } from '../units';

/** Candle with prices and volumes as decimal strings, so that no digit is lost. */
export interface CandleModel {
  /** Open time. */
  readonly time: Millis;
  readonly open: string;
  readonly high: string;
  readonly low: string;
  readonly close: string;
  readonly volume: string;
  /** Traded value, if the exchange sends it. */
  readonly turnover?: string | null;
}

export const candleChange = ({ open, close }: CandleModel): Decimal =>
  toDecimalOrZero(close).minus(toDecimalOrZero(open));

/** Returns the change as a fraction of the opening price: 0.01 is 1%. */
export const candleChangeRate = (candle: CandleModel): Decimal =>
  divideDecimals(candleChange(candle), toDecimalOrZero(candle.open));

export const candleRange = ({ high, low }: CandleModel): Decimal =>
  toDecimalOrZero(high).minus(toDecimalOrZero(low));

/** Returns the range as a fraction of the previous candle's closing price. */
export const candleRangeRate = (candle: CandleModel, previous: CandleModel): Decimal =>
  divideDecimals(candleRange(candle), toDecimalOrZero(previous.close));

/** A filled order of the user, marked on the candle of its time. */
export interface TradeMark {
  readonly time: Millis;
  readonly side: 'buy' | 'sell';
  readonly id: string;
}
