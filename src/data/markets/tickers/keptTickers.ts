import { dictionary, record, text } from '@/lib/read';
import { type ExchangeState, exchangeState } from '@/net/domains';
import { watchForeground } from '@/platform/appLifecycle';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import { MARKET_TYPES, type MarketType } from '../MarketType';
import type { Ticker } from './Ticker';
import { tickers } from './tickers';

const STORED: Record<MarketType, string> = {
  spot: 'lastSpotTickers',
  future: 'lastFuturesTickers',
};

const read = dictionary(
  record<Ticker>({ close: text, rose: text, high: text, low: text, amount: text }),
);

function restore(market: MarketType) {
  const { short } = tickers[market];
  for (const [symbol, ticker] of Object.entries(readStoredJson(STORED[market], read, {}))) {
    if (!short.get(symbol)) short.set(symbol, ticker);
  }
}

const restoreIfNeeded = (state: ExchangeState) => {
  if (state !== 'open') MARKET_TYPES.forEach(restore);
};

/**
 * Keeps the prices that are on screen when the app is left. They only come back while the exchange
 * can't tell any: on a usual start nobody sees an old one.
 */
export function keepTickers() {
  watchForeground((foreground) => {
    if (foreground) return;
    for (const market of MARKET_TYPES) {
      const shown = tickers[market].shown();
      if (shown.length > 0) writeStoredJson(STORED[market], Object.fromEntries(shown));
    }
  });
  restoreIfNeeded(exchangeState.getState());
  exchangeState.subscribe(restoreIfNeeded);
}
