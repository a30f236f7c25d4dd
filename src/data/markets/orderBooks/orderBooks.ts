import {
  futuresPublicStream,
  LiveStore,
  type StreamManager,
  spotPublicStream,
} from '@/net/streams';
import type { MarketType } from '../MarketType';
import { type OrderBook, readOrderBook } from './OrderBook';

/** Enough to find the last books of a page that is returned to. */
const KEPT = 4;

/** By symbol and price step: "btcusdt_depth_0.01". */
export const orderBookKey = (symbol: string, step: string) =>
  step && `${symbol.toLowerCase()}_depth_${step}`;

/** Every frame holds the whole book. */
const booksOf = (stream: StreamManager, prefix: string) =>
  new LiveStore<OrderBook>(
    (key, publish) =>
      key ? stream.subscribe(prefix + key, ({ tick }) => publish(readOrderBook(tick))) : () => {},
    { kept: KEPT },
  );

export const orderBooks: Readonly<Record<MarketType, LiveStore<OrderBook>>> = {
  spot: booksOf(spotPublicStream, 'market_'),
  future: booksOf(futuresPublicStream, 'market_e_'),
};
