import { exchangeState } from '@/net/domains';
import { watchForeground } from '@/platform/appLifecycle';
import { writeStoredJson } from '@/platform/storage';
import { MARKET_TYPES, type MarketType } from '../MarketType';
import { outageStoreOf } from '../marketSources';
import { tickers } from './MarketTickers';
import { storedTickers, TICKER_STORAGE_KEYS } from './storedTickers';

function restore(market: MarketType) {
  for (const [symbol, ticker] of Object.entries(storedTickers(market))) {
    tickers[market].restore(symbol, ticker);
  }
}

function restoreIfNeeded() {
  const isExchangeUnavailable = exchangeState.getState() !== 'open';
  for (const market of MARKET_TYPES) {
    if (isExchangeUnavailable || outageStoreOf(market).getState()) restore(market);
  }
}

/**
 * Stores the current prices when the app goes to the background. They are restored only while the
 * exchange can't send any, so normally users never see old prices.
 */
export function storeTickersOnPause() {
  watchForeground((isForeground) => {
    if (isForeground) return;
    for (const market of MARKET_TYPES) {
      const latest = [...tickers[market].short.entries()];
      if (latest.length > 0)
        writeStoredJson(TICKER_STORAGE_KEYS[market], Object.fromEntries(latest));
    }
  });
  restoreIfNeeded();
  exchangeState.subscribe(restoreIfNeeded);
  for (const market of MARKET_TYPES) outageStoreOf(market).subscribe(restoreIfNeeded);
}
