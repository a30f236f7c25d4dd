import { futuresPublicStream, type StreamFrame, spotPublicStream } from '@/net/streams';
import type { Listed, MarketType } from './MarketType';
import { findSymbol } from './symbols/symbolTables';

/** Where the exchange tells of each market. */
const SOURCES = {
  spot: { stream: spotPublicStream, prefix: '', candles: '/v1/spot/market/kline' },
  future: { stream: futuresPublicStream, prefix: 'e_', candles: '/v1/future/market/kline' },
} as const;

export const candlePathOf = (market: MarketType) => SOURCES[market].candles;

/** A spot pair can be listed as "BTC-USDT". All that leaves names it like that. */
const listedName = ({ market, symbol }: Listed): string =>
  (market === 'spot' && findSymbol(market, symbol)?.record.symbol) || symbol;

/** As streams name a symbol, and most requests: "btcusdt", and "e_btcusdt" for a contract. */
export const sentNameOf = (listed: Listed): string =>
  SOURCES[listed.market].prefix + listedName(listed).toLowerCase();

/** As requests for the records of one symbol name it: "BTCUSDT", "e_BTCUSDT". */
export const chartNameOf = (listed: Listed): string =>
  SOURCES[listed.market].prefix + listedName(listed).toUpperCase();

/** The symbol that is meant by "E_BTCUSDT", "e_btcusdt" or "BTC-USDT". */
export const symbolOfSentName = (name: string): string => name.toUpperCase().replace(/^E_|-/g, '');

type FrameListener = (frame: StreamFrame) => void;

/** Hears what concerns a whole market. Answers how to stop. */
export const followMarket = (market: MarketType, channel: string, listener: FrameListener) =>
  SOURCES[market].stream.subscribe(channel, listener);

/** Hears when the prices of a market stop coming. Answers how to stop. */
const onSilence = (market: MarketType, listener: () => void) =>
  SOURCES[market].stream.connected.subscribe((isThere) => {
    if (!isThere) listener();
  });

/** True while the prices of a market have stopped coming, and not just for a moment. */
export const silenceOf = (market: MarketType) => SOURCES[market].stream.silent;

const channelOf = (listed: Listed, topic: string) =>
  ['market', sentNameOf(listed), topic].filter(Boolean).join('_');

/** Hears of one symbol: its prices, or with a topic its "deals", its "depth_0.01" … Answers how to stop. */
export const followSymbol = (listed: Listed, topic: string, listener: FrameListener) =>
  followMarket(listed.market, channelOf(listed, topic), listener);

const followed = new Set<string>();

interface PresentState {
  readonly onFrame: FrameListener;
  /** Called when what was heard may no longer hold: the stream is away, or nobody follows it any more. */
  readonly markOld: () => void;
}

/** The same for what somebody trades by. A channel has one follower. */
export function followPresent(listed: Listed, topic: string, { onFrame, markOld }: PresentState) {
  const channel = channelOf(listed, topic);
  followed.add(channel);
  const close = followMarket(listed.market, channel, onFrame);
  const stopListening = onSilence(listed.market, markOld);
  return () => {
    stopListening();
    close();
    followed.delete(channel);
    // Where another view takes over, the stream goes on, and sends nothing until something changes.
    setTimeout(() => {
      if (!followed.has(channel)) markOld();
    });
  };
}
