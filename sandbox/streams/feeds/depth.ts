import { DepthSchema } from '@/net/schema/generated/stream_pb';
import { type Instrument, isOpen } from '../../markets/Instrument';
import type { Level, OrderBook } from '../../markets/orderBook';
import { wholeBook } from '../../markets/wholeBook';
import type { Feed } from '../Feed';
import { message, type Payload } from '../payload';
import { BEAT_MS, lastBeat, nextBeat } from '../priceBeat';

export function depthFeed(instrument: Instrument, step: string): Feed {
  const read = (now: number): Payload | null => {
    if (!isOpen(instrument, now)) return null;
    const { asks, bids } = bookAt(instrument, step, now);
    return message(DepthSchema, { asks, bids }, () => ({
      asks: asks.map(levelFields),
      bids: bids.map(levelFields),
    }));
  };
  const first = (now: number) => nextBeat(instrument, now);
  return { interval: BEAT_MS / 2, first, snapshot: read, update: read };
}

/** Whoever looks at a contract by whole steps gets its nearest levels apart, and merges them himself. */
function bookAt(instrument: Instrument, step: string, now: number): OrderBook {
  const priced = lastBeat(instrument, now);
  const book = wholeBook(instrument, step, now, priced);
  const [finest = step] = instrument.depthSteps;
  if (instrument.market === 'spot' || step.includes('.') || step === finest) return book;
  const near = wholeBook(instrument, finest, now, priced);
  const behind = (levels: readonly Level[], wide: readonly Level[], way: 1 | -1) => {
    const last = Number(levels.at(-1)?.[0] ?? 0) * way;
    return [...levels, ...wide.filter(([price]) => Number(price) * way > last)];
  };
  return { asks: behind(near.asks, book.asks, 1), bids: behind(near.bids, book.bids, -1) };
}

const levelFields = ([v0, v1]: Level) => ({ v0, v1 });
