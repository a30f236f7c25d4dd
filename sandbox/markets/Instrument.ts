import { DAY } from '@/lib/dates';
import type { Coin } from './coins';
import type { PricePath } from './PricePath';

export type MarketKind = 'spot' | 'futures';

/** Open order of an account, as it appears in the order book. */
export interface BookOrder {
  readonly side: 'BUY' | 'SELL';
  readonly price: string;
  /** Quantity that isn't filled yet. */
  readonly quantity: string;
}

/** Spot pair or futures contract. */
export interface Instrument {
  readonly market: MarketKind;
  /** Position in the market's list, from 0. */
  readonly rank: number;
  /** In upper case without a separator, such as BTCUSDT. */
  readonly symbol: string;
  readonly coin: Coin;
  readonly quote: string;
  /** Usual price in the quote coin. The actual price moves around it. */
  readonly typicalPrice: number;
  readonly priceDecimals: number;
  readonly volumeDecimals: number;
  /** Coins per unit of volume: 1 for spot pairs, the contract size for futures. */
  readonly unit: number;
  /** Price steps by which the order book can be merged, finest first. */
  readonly depthSteps: readonly string[];
  /** Start of trading, in milliseconds. */
  readonly openTime: number;
  readonly pricePath: PricePath;
  /** Price of this symbol, divided by the price of `pricePath`. */
  readonly premium: number;
  /** Volume of this symbol, divided by the volume of `pricePath`. */
  readonly volumeShare: number;
  /** Open orders by their IDs. */
  readonly openOrders: Map<string, BookOrder>;
}

/** Returns whether trading started less than a week ago, or is yet to start. */
export const isNew = ({ openTime }: Instrument, now: number) => now - openTime < 7 * DAY;

export const isOpen = (instrument: Instrument, now: number) => now >= instrument.openTime;

/**
 * Converts a price of `pricePath` to the price of this symbol. Pass `premium` only for the mark
 * price of a contract.
 */
export const priceText = (instrument: Instrument, price: number, premium = instrument.premium) =>
  (price * premium).toFixed(instrument.priceDecimals);

/** Converts a volume of `pricePath` to the volume of this symbol, in its own unit. */
export const volumeText = ({ volumeShare, unit, volumeDecimals }: Instrument, volume: number) =>
  ((volume * volumeShare) / unit).toFixed(volumeDecimals);

/**
 * Converts a turnover of `pricePath` to the turnover of this symbol, in the quote coin. For
 * futures, it still has to be multiplied by the contract size.
 */
export const turnoverText = ({ volumeShare, unit }: Instrument, turnover: number) =>
  ((turnover * volumeShare) / unit).toFixed(2);
