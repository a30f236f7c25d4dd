import { exchangeState } from '@/net/domains';
import { watchForeground } from '@/platform/appLifecycle';
import { writeStoredJson } from '@/platform/storage';
import { MARKET_TYPES, type MarketType } from '../MarketType';
import { silenceOf } from '../marketSources';
import { lastTickers, STORED } from './keptTickers';
import { tickers } from './MarketTickers';

function restore(market: MarketType) {
  for (const [symbol, ticker] of Object.entries(lastTickers(market))) {
    tickers[market].restore(symbol, ticker);
  }
}

function restoreIfNeeded() {
  const isAway = exchangeState.getState() !== 'open';
  for (const market of MARKET_TYPES) {
    if (isAway || silenceOf(market).getState()) restore(market);
  }
}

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
  restoreIfNeeded();
  exchangeState.subscribe(restoreIfNeeded);
  for (const market of MARKET_TYPES) silenceOf(market).subscribe(restoreIfNeeded);
}
