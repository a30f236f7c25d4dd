/*
 * Builds the full ticker of an instrument in two forms, with JSON names and with the names of the
 * binary schema. The feed calculates the JSON form first and derives the binary one from it, so
 * both formats show the same figures. The two converters are exported because rankings send the
 * same tickers.
 */
import { MarketTickerSchema } from '@/net/schema/generated/stream_pb';
import { dayFigures } from '../../markets/dayFigures';
import { fundingOf } from '../../markets/funding';
import { type Instrument, isOpen } from '../../markets/Instrument';
import type { Feed } from '../Feed';
import { messagePayload, type Payload } from '../payload';
import { lastTickerTime, nextTickerTime, TICKER_INTERVAL_MS } from '../tickerTimes';

/** Returns a ticker with the field names of JSON streams. */
export function tickerJson(instrument: Instrument, now: number) {
  const { rose, ...figures } = dayFigures(instrument, now);
  const { symbol, quote, coin } = instrument;
  const common = { ...figures, rose, rose24: rose, base: coin.name, quote };
  // Spot symbols have no funding, so they return before it is looked up. The absence of these
  // fields later tells the two kinds apart.
  if (instrument.market === 'spot') return { symbol, ...common };
  const funding = fundingOf(instrument, now);
  return {
    symbol: `E_${symbol}`,
    ...common,
    sign_price: funding.markPrice,
    index_price: funding.indexPrice,
    funding_rate_last: funding.rate,
    funding_rate_next: funding.nextRate,
  };
}

type TickerJson = ReturnType<typeof tickerJson>;

/** Converts a ticker to the field names of binary streams. */
export function toBinaryTicker({ rose24, ...json }: TickerJson) {
  // `sign_price` exists only on contracts, so this check also narrows the type for the lines
  // below.
  if (!('sign_price' in json)) return { ...json, rose24h: rose24 };
  const { sign_price, index_price, funding_rate_last, funding_rate_next, ...common } = json;
  return {
    ...common,
    rose24h: rose24,
    signPrice: sign_price,
    indexPrice: index_price,
    fundingRateLast: funding_rate_last,
    fundingRateNext: funding_rate_next,
  };
}

export function tickerFeed(instrument: Instrument): Feed {
  const read = (now: number): Payload | null => {
    if (!isOpen(instrument, now)) return null;
    const json = tickerJson(instrument, now);
    // The conversion is passed as a function and runs only when the binary form is asked for.
    return messagePayload(MarketTickerSchema, json, () => toBinaryTicker(json));
  };
  return {
    interval: TICKER_INTERVAL_MS,
    firstUpdateAt: (now) => nextTickerTime(instrument, now),
    // A new subscriber gets the ticker as of the last regular time, not one calculated for a
    // moment between two updates.
    snapshot: (now) => read(lastTickerTime(instrument, now)),
    update: read,
  };
}
