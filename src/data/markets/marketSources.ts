import { futuresPublicStream, type StreamFrame, spotPublicStream } from '@/net/streams';
import type { MarketType, SymbolRef } from './MarketType';
import { findSymbol } from './symbols/symbolTables';

const SOURCES = {
  spot: { stream: spotPublicStream, prefix: '', candles: '/v1/spot/market/kline' },
  future: { stream: futuresPublicStream, prefix: 'e_', candles: '/v1/future/market/kline' },
} as const;

export const candlePathOf = (market: MarketType) => SOURCES[market].candles;

/**
 * Returns the name under which the exchange lists a symbol, as requests must contain it. Spot pairs
 * can have a hyphen: "BTC-USDT".
 */
const listedName = ({ market, symbol }: SymbolRef): string =>
  (market === 'spot' && findSymbol(market, symbol)?.record.symbol) || symbol;

/**
 * Returns the symbol as streams and most requests expect it: "btcusdt", or "e_btcusdt" for a
 * contract.
 */
export const exchangeSymbolOf = (symbolRef: SymbolRef): string =>
  SOURCES[symbolRef.market].prefix + listedName(symbolRef).toLowerCase();

/**
 * Returns the symbol as requests for candles and order records expect it: "BTCUSDT", or "e_BTCUSDT"
 * for a contract.
 */
export const recordSymbolOf = (symbolRef: SymbolRef): string =>
  SOURCES[symbolRef.market].prefix + listedName(symbolRef).toUpperCase();

/** Converts the exchange's names, such as "E_BTCUSDT", "e_btcusdt" or "BTC-USDT", to "BTCUSDT". */
export const parseExchangeSymbol = (name: string): string =>
  name.toUpperCase().replace(/^E_|-/g, '');

type FrameListener = (frame: StreamFrame) => void;

/** Subscribes to a channel of a whole market. Returns the function that unsubscribes. */
export const followMarket = (market: MarketType, channel: string, listener: FrameListener) =>
  SOURCES[market].stream.subscribe(channel, listener);

/**
 * Calls the listener when the stream of a market is disconnected. Returns the function that
 * unsubscribes.
 */
const onDisconnect = (market: MarketType, listener: () => void) =>
  SOURCES[market].stream.connected.subscribe((isConnected) => {
    if (!isConnected) listener();
  });

/**
 * Returns a store that is true while the stream of a market has been disconnected for several
 * seconds.
 */
export const outageStoreOf = (market: MarketType) => SOURCES[market].stream.hasOutage;

const channelOf = (symbolRef: SymbolRef, topic: string) =>
  ['market', exchangeSymbolOf(symbolRef), topic].filter(Boolean).join('_');

/**
 * Subscribes to a channel of one symbol: its prices if `topic` is empty, or "deals", "depth_0.01" …
 * Returns the function that unsubscribes.
 */
export const followSymbol = (symbolRef: SymbolRef, topic: string, listener: FrameListener) =>
  followMarket(symbolRef.market, channelOf(symbolRef, topic), listener);

const followedChannels = new Set<string>();

interface StalenessListeners {
  readonly onFrame: FrameListener;
  /**
   * Called when the last data may be stale, because the stream is disconnected or nothing follows
   * the channel any more.
   */
  readonly markStale: () => void;
}

/**
 * Like `followSymbol`, for data by which users trade, such as prices and order books: also reports
 * when it may be stale. Supports only one follower per channel at a time.
 */
export function followWithStaleness(
  symbolRef: SymbolRef,
  topic: string,
  { onFrame, markStale }: StalenessListeners,
) {
  const channel = channelOf(symbolRef, topic);
  followedChannels.add(channel);
  const close = followMarket(symbolRef.market, channel, onFrame);
  const stopListening = onDisconnect(symbolRef.market, markStale);
  return () => {
    stopListening();
    close();
    followedChannels.delete(channel);
    // If the next component has already subscribed to the channel, its data is still live. Don't
    // mark it as stale: the exchange sends it again only when it changes.
    setTimeout(() => {
      if (!followedChannels.has(channel)) markStale();
    });
  };
}
