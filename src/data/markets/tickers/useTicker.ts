import { useEffect, useSyncExternalStore } from 'react';
import { useLiveValue } from '@/data/live';
import { toDecimalOrZero } from '@/lib/decimal';
import type { Listed, MarketType } from '../MarketType';
import { multiplierOf } from '../symbols/symbolTables';
import { tickers } from './MarketTickers';
import type { FullTicker, Ticker } from './Ticker';

/**
 * The live price of a symbol, for rows above all. The view is drawn again only when what it picks
 * has changed: `useTicker('spot', 'BTCUSDT', (ticker) => ticker?.close)`.
 */
export const useTicker = <T>(
  market: MarketType,
  symbol: string,
  pick: (ticker: Ticker | undefined) => T,
): T => useLiveValue(tickers[market].short, symbol, pick);

/** For a page about one symbol: also the opening price, mark price, funding rates … */
export const useFullTicker = <T>(
  market: MarketType,
  symbol: string,
  pick: (ticker: FullTicker | undefined) => T,
): T => useLiveValue(tickers[market].full, symbol, pick);

export const liveMarkPrice = (ticker: FullTicker | undefined) =>
  ticker?.isLive ? ticker.signPrice : '';

/** The same of the last price: an old one isn't good enough to trade by. */
export const liveLastPrice = (ticker: FullTicker | undefined) =>
  ticker?.isLive ? ticker.close : '';

/**
 * The mark or last prices for what came with a price of its own, in its order: live, or at least heard later
 * than that; empty where there is none.
 */
export const usePricesSince = (
  priced: readonly { readonly symbol: string; readonly heardAt: number }[],
  name: 'signPrice' | 'close',
) =>
  usePrices(
    priced.map(({ symbol }) => symbol),
    (ticker, place) =>
      ticker && (ticker.isLive || ticker.heardAt > (priced[place]?.heardAt ?? 0))
        ? ticker[name]
        : '',
  );

export const useLastPrices = (symbols: readonly string[]) => usePrices(symbols, liveLastPrice);

function usePrices(
  symbols: readonly string[],
  priceIn: (ticker: FullTicker | undefined, place: number) => string,
): readonly string[] {
  const { full } = tickers.future;
  const names = symbols.join();
  const listed = names ? names.split(',') : [];
  const prices = useSyncExternalStore(
    (listener) => {
      const stops = listed.map((symbol) => full.subscribe(symbol, listener));
      return () => {
        for (const stop of stops) stop();
      };
    },
    () => listed.map((symbol, place) => priceIn(full.get(symbol), place)).join(),
  );
  return prices.split(',');
}

/** Keeps many symbols live at once, for a view that ranks or adds them up. */
export function useFollowedTickers(market: MarketType, symbols: readonly string[]) {
  useEffect(() => tickers[market].follow(symbols), [market, symbols]);
}

/** For what ranks or adds up; views that show a price hear of the next one with `useTicker`. */
export const latestTicker = ({ market, symbol }: Listed): Ticker | undefined =>
  tickers[market].short.get(symbol);

/**
 * Keeps a symbol live for code outside views. Tells what is known, and then each price at once, also
 * while the app is in the background. Answers how to stop.
 */
export function watchTicker(
  { market, symbol }: Listed,
  listener: (ticker: FullTicker | undefined) => void,
): () => void {
  const { full } = tickers[market];
  const tell = () => listener(full.get(symbol));
  const stop = full.subscribe(symbol, tell, { atOnce: true });
  tell();
  return stop;
}

/** Turnover in the quote coin, which is left out where it is 0; null while it, or the size of the contract, isn't known. */
export function turnoverOf(listed: Listed, ticker: Ticker | undefined): string | null {
  const multiplier = multiplierOf(listed);
  if (!ticker || !multiplier) return null;
  return toDecimalOrZero(ticker.amount).times(multiplier).toString();
}
