import { useEffect, useSyncExternalStore } from 'react';
import { useLiveValue } from '@/data/live';
import { toDecimalOrZero } from '@/lib/decimal';
import type { MarketType, SymbolRef } from '../MarketType';
import { multiplierOf } from '../symbols/symbolTables';
import { tickers } from './MarketTickers';
import type { FullTicker, Ticker } from './Ticker';

/**
 * Returns a value from a symbol's live ticker, mainly for rows of lists. The component re-renders
 * only when the picked value changes: `useTicker('spot', 'BTCUSDT', (ticker) => ticker?.close)`.
 */
export const useTicker = <T>(
  market: MarketType,
  symbol: string,
  pick: (ticker: Ticker | undefined) => T,
): T => useLiveValue(tickers[market].short, symbol, pick);

/**
 * Like `useTicker`, for pages about one symbol: includes the opening price, mark price, funding
 * rates …
 */
export const useFullTicker = <T>(
  market: MarketType,
  symbol: string,
  pick: (ticker: FullTicker | undefined) => T,
): T => useLiveValue(tickers[market].full, symbol, pick);

export const liveMarkPrice = (ticker: FullTicker | undefined) =>
  ticker?.isLive ? ticker.signPrice : '';

/** Returns the last price. Empty if it may be stale, as nobody should trade by it then. */
export const liveLastPrice = (ticker: FullTicker | undefined) =>
  ticker?.isLive ? ticker.close : '';

/**
 * Returns the mark or last price of the contract of each item, such as a position, in the same
 * order. Items already contain a price themselves, so the returned price is empty unless it is live
 * or newer than the item.
 */
export const useNewerPrices = (
  items: readonly { readonly symbol: string; readonly receivedAt: number }[],
  field: 'signPrice' | 'close',
) =>
  usePrices(
    items.map(({ symbol }) => symbol),
    (ticker, index) =>
      ticker && (ticker.isLive || ticker.receivedAt > (items[index]?.receivedAt ?? 0))
        ? ticker[field]
        : '',
  );

/** Returns the last prices of contracts, in the same order. Empty if they may be stale. */
export const useLastPrices = (symbols: readonly string[]) => usePrices(symbols, liveLastPrice);

function usePrices(
  symbols: readonly string[],
  priceOf: (ticker: FullTicker | undefined, index: number) => string,
): readonly string[] {
  const { full } = tickers.future;
  // Symbols and prices are joined to texts, as React would take a new array for a change.
  const names = symbols.join();
  const subscribedSymbols = names ? names.split(',') : [];
  const prices = useSyncExternalStore(
    (listener) => {
      const stops = subscribedSymbols.map((symbol) => full.subscribe(symbol, listener));
      return () => {
        for (const stop of stops) stop();
      };
    },
    () => subscribedSymbols.map((symbol, index) => priceOf(full.get(symbol), index)).join(),
  );
  return prices.split(',');
}

/** Keeps the prices of many symbols live, for components that sort them or add them up. */
export function useFollowTickers(market: MarketType, symbols: readonly string[]) {
  useEffect(() => tickers[market].follow(symbols), [market, symbols]);
}

/**
 * Returns the latest ticker, for code that sorts or adds up. Components that display a price need
 * `useTicker` to re-render with it.
 */
export const latestTicker = ({ market, symbol }: SymbolRef): Ticker | undefined =>
  tickers[market].short.get(symbol);

/**
 * Keeps a symbol's ticker live for code outside React. Calls the listener now, and then immediately
 * for each update, even while the app is in the background. Returns the function that unsubscribes.
 */
export function watchTicker(
  { market, symbol }: SymbolRef,
  listener: (ticker: FullTicker | undefined) => void,
): () => void {
  const { full } = tickers[market];
  const notify = () => listener(full.get(symbol));
  const stop = full.subscribe(symbol, notify, { immediately: true });
  notify();
  return stop;
}

/**
 * Returns the turnover in the quote coin. "0" if the exchange leaves it out. Null if the ticker or
 * the contract size isn't loaded yet.
 */
export function turnoverOf(symbolRef: SymbolRef, ticker: Ticker | undefined): string | null {
  const multiplier = multiplierOf(symbolRef);
  if (!ticker || !multiplier) return null;
  return toDecimalOrZero(ticker.amount).times(multiplier).toString();
}
