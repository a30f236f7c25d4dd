import type { Millis } from '../units';

/** An order of the user's that was filled, shown on the candle of that time. */
export interface TradeMark {
  readonly time: Millis;
  readonly side: 'buy' | 'sell';
  readonly id: string;
}
