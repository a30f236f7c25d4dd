/*
 * Sends the day figures of all open symbols of a quote coin as one object, with a comma-separated
 * text per symbol. The snapshot fills `lastTickers`, and each update compares against it and
 * leaves out symbols whose text is the same. If nothing remains, the update is null.
 */
import { StructSchema } from '@bufbuild/protobuf/wkt';
import { dayFigures } from '../../markets/dayFigures';
import { type Instrument, isOpen, type MarketKind } from '../../markets/Instrument';
import type { Markets } from '../../markets/Markets';
import type { Feed } from '../Feed';
import { messagePayload, type Payload } from '../payload';

/** Sends short tickers of all symbols with this quote coin, or of all symbols for "all". */
export function shortTickersFeed(markets: Markets, market: MarketKind, quote: string): Feed {
  const lastTickers = new Map<string, string>();
  const isIncluded = (instrument: Instrument) =>
    quote === 'all' || instrument.quote.toLowerCase() === quote;

  function read(now: number, { onlyChanged = false } = {}): Payload | null {
    const tickers: Record<string, string> = {};
    for (const instrument of markets.all(market)) {
      if (!isIncluded(instrument) || !isOpen(instrument, now)) continue;
      const { rose, close, high, low, amount } = dayFigures(instrument, now);
      const ticker = [rose, close, high, low, amount].join(',');
      // Contracts carry the prefix `E_`, as in the full ticker, so BTCUSDT becomes `E_BTCUSDT` in
      // the futures market.
      const key = market === 'spot' ? instrument.symbol : `E_${instrument.symbol}`;
      if (onlyChanged && lastTickers.get(key) === ticker) continue;
      lastTickers.set(key, ticker);
      tickers[key] = ticker;
    }
    // A Struct message accepts any field names, which is why symbols can serve as keys in the
    // binary format too.
    return Object.keys(tickers).length > 0 ? messagePayload(StructSchema, tickers) : null;
  }

  return {
    interval: 1000,
    snapshot: (now) => read(now),
    update: (now) => read(now, { onlyChanged: true }),
  };
}
