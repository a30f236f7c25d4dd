import { dictionary, record, text } from '@/lib/read';
import { readStoredJson } from '@/platform/storage';
import type { Listed, MarketType } from '../MarketType';
import type { Ticker } from './Ticker';

export const STORED: Record<MarketType, string> = {
  spot: 'lastSpotTickers',
  future: 'lastFuturesTickers',
};

const read = dictionary(
  record<Ticker>({ close: text, rose: text, high: text, low: text, amount: text }),
);

const ofLastRun: Partial<Record<MarketType, Readonly<Record<string, Ticker>>>> = {};

export function lastTickers(market: MarketType) {
  ofLastRun[market] ??= readStoredJson(STORED[market], read, {});
  return ofLastRun[market];
}

/**
 * What a symbol did when the app was left. Lists are ordered by it until the first prices are there:
 * their rows would all change places then.
 */
export const keptTicker = ({ market, symbol }: Listed): Ticker | undefined =>
  lastTickers(market)[symbol];
