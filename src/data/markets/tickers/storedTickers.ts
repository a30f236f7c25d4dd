import { dictionary, record, text } from '@/lib/read';
import { readStoredJson } from '@/platform/storage';
import type { MarketType, SymbolRef } from '../MarketType';
import type { Ticker } from './Ticker';

export const TICKER_STORAGE_KEYS: Record<MarketType, string> = {
  spot: 'lastSpotTickers',
  future: 'lastFuturesTickers',
};

const readTickers = dictionary(
  record<Ticker>({ close: text, rose: text, high: text, low: text, amount: text }),
);

const tickersOfLastRun: Partial<Record<MarketType, Readonly<Record<string, Ticker>>>> = {};

export function storedTickers(market: MarketType) {
  tickersOfLastRun[market] ??= readStoredJson(TICKER_STORAGE_KEYS[market], readTickers, {});
  return tickersOfLastRun[market];
}

/**
 * Returns the symbol's figures from when the app was last left. Lists are sorted by them until the
 * first prices arrive; otherwise all rows would change places then.
 */
export const storedTicker = ({ market, symbol }: SymbolRef): Ticker | undefined =>
  storedTickers(market)[symbol];
