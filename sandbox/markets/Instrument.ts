import type { Coin } from './coins';
import type { PricePath } from './PricePath';

export type MarketKind = 'spot' | 'futures';

/** A spot pair or a futures contract. */
export interface Instrument {
  readonly market: MarketKind;
  /** Position in the market's list, from 0. */
  readonly rank: number;
  /** Upper case without separator, such as BTCUSDT. */
  readonly symbol: string;
  readonly coin: Coin;
  readonly quote: string;
  readonly priceDecimals: number;
  readonly volumeDecimals: number;
  /** Coins in one unit of volume: 1 for a spot pair, the contract's size for futures. */
  readonly unit: number;
  /** Price steps by which the order book can be merged, finest first. */
  readonly depthSteps: readonly string[];
  /** Trading begins here, in milliseconds. */
  readonly openTime: number;
  readonly path: PricePath;
  /** Its price in parts of the coin's own price. */
  readonly premium: number;
}

export const priceText = (instrument: Instrument, price: number) =>
  (price * instrument.premium).toFixed(instrument.priceDecimals);

/** An amount of coins in the instrument's unit of volume. */
export const volumeText = (instrument: Instrument, coins: number) =>
  (coins / instrument.unit).toFixed(instrument.volumeDecimals);
