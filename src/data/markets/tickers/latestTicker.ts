import type { Listed } from '../Listed';
import type { Ticker } from './Ticker';
import { tickers } from './tickers';

/** For what ranks or adds up; views that show a price hear of the next one with `useTicker`. */
export const latestTicker = ({ market, symbol }: Listed): Ticker | undefined =>
  tickers[market].short.get(symbol);
