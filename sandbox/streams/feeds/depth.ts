import { DepthSchema } from '@/net/schema/generated/stream_pb';
import { type Instrument, isOpen } from '../../markets/Instrument';
import type { Level } from '../../markets/orderBook';
import { wholeBook } from '../../markets/wholeBook';
import type { Feed } from '../Feed';
import { message, type Payload } from '../payload';
import { BEAT_MS, lastBeat, nextBeat } from '../priceBeat';

export function depthFeed(instrument: Instrument, step: string): Feed {
  const read = (now: number): Payload | null => {
    if (!isOpen(instrument, now)) return null;
    const { asks, bids } = wholeBook(instrument, step, now, lastBeat(instrument, now));
    return message(DepthSchema, { asks, bids }, () => ({
      asks: asks.map(levelFields),
      bids: bids.map(levelFields),
    }));
  };
  const first = (now: number) => nextBeat(instrument, now);
  return { interval: BEAT_MS / 2, first, snapshot: read, update: read };
}

const levelFields = ([v0, v1]: Level) => ({ v0, v1 });
