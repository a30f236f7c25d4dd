import { DAY } from '@/lib/dates';
import type { Coin } from './coins';
import type { PricePath } from './PricePath';

export type MarketKind = 'spot' | 'futures';

/** An order of an account that waits for the market. */
export interface WaitingOrder {
  readonly side: 'BUY' | 'SELL';
  readonly price: string;
  /** What is left of it. */
  readonly quantity: string;
}

/** A spot pair or a futures contract. */
export interface Instrument {
  readonly market: MarketKind;
  /** Position in the market's list, from 0. */
  readonly rank: number;
  /** Upper case without separator, such as BTCUSDT. */
  readonly symbol: string;
  readonly coin: Coin;
  readonly quote: string;
  /** Around which its price moves, in the quote coin. */
  readonly level: number;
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
  /** How much is traded here, in parts of the coin's own trade. */
  readonly share: number;
  /** By order id. */
  readonly waiting: Map<string, WaitingOrder>;
}

/** Announced, or listed within the last week. */
export const isNew = ({ openTime }: Instrument, now: number) => now - openTime < 7 * DAY;

export const isOpen = (instrument: Instrument, now: number) => now >= instrument.openTime;

/** Contracts priced by their mark price instead of the last one have a premium of their own. */
export const priceText = (instrument: Instrument, price: number, premium = instrument.premium) =>
  (price * premium).toFixed(instrument.priceDecimals);

/** What is traded of the coin, in this instrument's unit of volume. */
export const volumeText = ({ share, unit, volumeDecimals }: Instrument, volume: number) =>
  ((volume * share) / unit).toFixed(volumeDecimals);

/** Turnover in the quote coin; for futures before the contract's size is applied. */
export const turnoverText = ({ share, unit }: Instrument, turnover: number) =>
  ((turnover * share) / unit).toFixed(2);
