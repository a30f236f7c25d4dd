/*
 * Packs the day figures of many symbols into one message, keyed by symbol. Snapshot and update
 * share the map `sent`: a snapshot includes every matching symbol and records its text, and an
 * update includes only those whose text has changed since.
 */
import { StructSchema } from '@bufbuild/protobuf/wkt';
import { dayFigures } from '../../markets/dayFigures';
import type { Instrument, MarketKind } from '../../markets/Instrument';
import type { Markets } from '../../markets/Markets';
import type { Feed } from '../Feed';
import { type Payload, sameFields } from '../payload';

/** Short tickers of all symbols under one quote coin, or of every symbol for "all". */
export function rosesFeed(
  markets: Markets,
  market: MarketKind,
  quote: string,
  interval: number,
): Feed {
  const sent = new Map<string, string>();
  // Only the instrument's coin is converted to lower case, so `quote` has to arrive in lower case.
  const belongs = (instrument: Instrument) =>
    quote === 'all' || instrument.quote.toLowerCase() === quote;

  function read(now: number, onlyNew: boolean): Payload | null {
    const tickers: Record<string, string> = {};
    for (const instrument of markets.all(market)) {
      if (!belongs(instrument) || now < instrument.openTime) continue;
      const { rose, close, high, low, amount } = dayFigures(instrument, now);
      const ticker = [rose, close, high, low, amount].join(',');
      const key = market === 'spot' ? instrument.symbol : `E_${instrument.symbol}`;
      // The joined text is also what gets compared, so a change in any one of the five figures
      // sends the whole ticker again.
      if (onlyNew && sent.get(key) === ticker) continue;
      sent.set(key, ticker);
      tickers[key] = ticker;
    }
    return Object.keys(tickers).length > 0 ? sameFields(StructSchema, tickers) : null;
  }

  return {
    interval,
    snapshot: (now) => read(now, false),
    update: (now) => read(now, true),
  };
}
