import { useEffect } from 'react';
import { useLiveValue } from '@/net/streams';
import type { MarketType } from '../MarketType';
import type { FullTicker, Ticker } from './Ticker';
import { tickers } from './tickers';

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

/** Keeps many symbols live at once, for a view that ranks or adds them up. */
export function useFollowedTickers(market: MarketType, symbols: readonly string[]) {
  useEffect(() => tickers[market].follow(symbols), [market, symbols]);
}
