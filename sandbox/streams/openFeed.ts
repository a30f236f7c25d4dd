/*
 * Maps the name of a public channel to the feed that serves it. Channels for a whole market are
 * recognised first, then the name is split into a symbol and a topic, and `symbolFeed` chooses by
 * topic. Unknown topics, price steps and symbols give null.
 */
import { markPremiumOf } from '../markets/funding';
import type { Instrument, MarketKind } from '../markets/Instrument';
import { intervalNamed } from '../markets/intervals';
import type { Markets } from '../markets/Markets';
import type { Feed } from './Feed';
import { dealsFeed } from './feeds/deals';
import { depthFeed } from './feeds/depth';
import { klineFeed } from './feeds/kline';
import { type Ranking, rankingFeed } from './feeds/ranking';
import { shortTickersFeed } from './feeds/shortTickers';
import { symbolCountFeed } from './feeds/symbolCount';
import { tickerFeed } from './feeds/ticker';

/** Returns the data source of a public channel, or null if the channel doesn't exist. */
export function openFeed(markets: Markets, market: MarketKind, channel: string): Feed | null {
  if (channel === 'config_symbol_count') return symbolCountFeed(markets);

  const ranking = /^market_(rise|deal)_24h_top10$/.exec(channel)?.[1];
  if (ranking) return rankingFeed(markets, market, ranking as Ranking);

  // This has to come before the split by symbol, which would take "usdt" in `market_usdt_roses`
  // for a symbol. "all" matches the pattern too and is passed on as the quote.
  const quote = /^market_([a-z]+)_roses$/.exec(channel)?.[1];
  if (quote) return shortTickersFeed(markets, market, quote);

  const prefix = market === 'futures' ? 'market_e_' : 'market_';
  if (!channel.startsWith(prefix)) return null;
  // `market_btcusdt_depth_0.01` gives the symbol "btcusdt" and the topic ["depth", "0.01"].
  const [symbol = '', ...topic] = channel.slice(prefix.length).split('_');
  const instrument = markets.find(market, symbol);
  return instrument && symbolFeed(instrument, topic);
}

/** `topic` is the part of the channel's name after the symbol. The ticker has none. */
function symbolFeed(instrument: Instrument, topic: string[]): Feed | null {
  const [kind, detail = ''] = topic;
  if (kind === undefined) return tickerFeed(instrument);
  if (kind === 'deals') return dealsFeed(instrument);
  if (kind === 'depth') {
    // Only steps listed for the instrument are accepted, as exact text: "0.010" doesn't match
    // "0.01".
    return instrument.depthSteps.includes(detail) ? depthFeed(instrument, detail) : null;
  }
  const byMarkPrice = kind === 'mark' && instrument.market === 'futures';
  if (kind !== 'kline' && !byMarkPrice) return null;
  // The interval is the last part because its position varies: second in "kline_15min", third in
  // "mark_kline_15min".
  const interval = intervalNamed(topic.at(-1) ?? '');
  const premium = byMarkPrice ? markPremiumOf(instrument) : instrument.premium;
  return interval && klineFeed(instrument, interval, premium);
}
