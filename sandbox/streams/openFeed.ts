import type { Exchange } from '../Exchange';
import type { MarketKind } from '../markets/Instrument';
import type { Feed } from './Feed';
import { rosesFeed } from './feeds/roses';
import { tickerFeed } from './feeds/ticker';

/** Finds what stands behind the name of a public channel; null when there is no such channel. */
export function openFeed(exchange: Exchange, market: MarketKind, channel: string): Feed | null {
  const { markets } = exchange;
  const interval = exchange.conditions.tickInterval;

  const roses = /^market_([a-z]+)_roses$/.exec(channel);
  if (roses?.[1]) return rosesFeed(markets, market, roses[1], interval);

  const ofSymbol = (market === 'futures' ? /^market_e_([a-z0-9]+)$/ : /^market_([a-z0-9]+)$/).exec(
    channel,
  );
  const instrument = ofSymbol?.[1] ? markets.find(market, ofSymbol[1]) : null;
  return instrument && tickerFeed(instrument, interval);
}
