import { dictionary, record, text } from '@/lib/read';
import { type ExchangeState, exchangeState } from '@/net/domains';
import { watchForeground } from '@/platform/appLifecycle';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import { type Listed, MARKET_TYPES, type MarketType } from '../MarketType';
import { tickers } from './MarketTickers';
import type { Ticker } from './Ticker';

const STORED: Record<MarketType, string> = {
  spot: 'lastSpotTickers',
  future: 'lastFuturesTickers',
};

const read = dictionary(
  record<Ticker>({ close: text, rose: text, high: text, low: text, amount: text }),
);

const ofLastRun: Partial<Record<MarketType, Readonly<Record<string, Ticker>>>> = {};

function lastTickers(market: MarketType) {
  ofLastRun[market] ??= readStoredJson(STORED[market], read, {});
  return ofLastRun[market];
}

/**
 * What a symbol did when the app was left. Lists are ordered by it until the first prices are there:
 * their rows would all change places then.
 */
export const keptTicker = ({ market, symbol }: Listed): Ticker | undefined =>
  lastTickers(market)[symbol];

function restore(market: MarketType) {
  const { short } = tickers[market];
  for (const [symbol, ticker] of Object.entries(lastTickers(market))) {
    if (!short.get(symbol)) short.set(symbol, ticker);
  }
}

const restoreIfNeeded = (state: ExchangeState) => {
  if (state !== 'open') MARKET_TYPES.forEach(restore);
};

/**
 * Keeps the prices of this run when the app is left. They only come back while the exchange can't
 * tell any: on a usual start nobody sees an old one.
 */
export function keepTickers() {
  watchForeground((foreground) => {
    if (foreground) return;
    for (const market of MARKET_TYPES) {
      const known = [...tickers[market].short.entries()];
      if (known.length > 0) writeStoredJson(STORED[market], Object.fromEntries(known));
    }
  });
  restoreIfNeeded(exchangeState.getState());
  exchangeState.subscribe(restoreIfNeeded);
}
