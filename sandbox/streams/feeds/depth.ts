/*
 * Builds the order book feed of one instrument at one price step. Snapshot and update use the same
 * reader, so both carry the whole book, and both return null while the instrument isn't open.
 */
import { DepthSchema } from '@/net/schema/generated/stream_pb';
import { fullOrderBook } from '../../markets/fullOrderBook';
import type { Level, OrderBook } from '../../markets/generateOrderBook';
import { type Instrument, isOpen } from '../../markets/Instrument';
import type { Feed } from '../Feed';
import { messagePayload, type Payload } from '../payload';
import { lastTickerTime, nextTickerTime, TICKER_INTERVAL_MS } from '../tickerTimes';

export function depthFeed(instrument: Instrument, step: string): Feed {
  const read = (now: number): Payload | null => {
    if (!isOpen(instrument, now)) return null;
    const { asks, bids } = bookAt(instrument, step, now);
    return messagePayload(DepthSchema, { asks, bids }, () => ({
      asks: asks.map(levelFields),
      bids: bids.map(levelFields),
    }));
  };
  const first = (now: number) => nextTickerTime(instrument, now);
  // Two books fall into each ticker interval, and the first update is aligned with the next
  // ticker.
  return { interval: TICKER_INTERVAL_MS / 2, firstUpdateAt: first, snapshot: read, update: read };
}

/**
 * For whole-number price steps of contracts, the exchange doesn't merge the levels near the price.
 * Clients have to merge these themselves.
 */
function bookAt(instrument: Instrument, step: string, now: number): OrderBook {
  // The book is generated for `now`, but around the price of the last ticker, so that the two
  // streams agree between tickers.
  const priceTime = lastTickerTime(instrument, now);
  const book = fullOrderBook(instrument, step, now, priceTime);
  const [finest = step] = instrument.depthSteps;
  if (instrument.market === 'spot' || step.includes('.') || step === finest) return book;
  const near = fullOrderBook(instrument, finest, now, priceTime);
  const addLevelsBeyond = (levels: readonly Level[], wide: readonly Level[], direction: 1 | -1) => {
    // The sign lets one comparison serve both sides. If the near bids end at 99, a wide bid of 98
    // is kept because -98 > -99, while one of 100 is dropped.
    const last = Number(levels.at(-1)?.[0] ?? 0) * direction;
    return [...levels, ...wide.filter(([price]) => Number(price) * direction > last)];
  };
  return {
    asks: addLevelsBeyond(near.asks, book.asks, 1),
    bids: addLevelsBeyond(near.bids, book.bids, -1),
  };
}

const levelFields = ([v0, v1]: Level) => ({ v0, v1 });
