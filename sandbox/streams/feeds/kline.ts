import { KlineSchema } from '@/net/schema/generated/stream_pb';
import { candleAt, candleRecord } from '../../markets/candles';
import type { Instrument } from '../../markets/Instrument';
import type { Interval } from '../../markets/intervals';
import type { Feed } from '../Feed';
import { messages } from '../payload';
import { BEAT_MS, nextBeat } from '../priceBeat';

/** The candle that is being made; right after its end, its last state once more. */
export function klineFeed(instrument: Instrument, candles: Interval, premium: number): Feed {
  let current = 0;
  const read = (time: number, now: number) => {
    const candle = candleAt(instrument, candles, time, now);
    return candle && messages(KlineSchema, [candleRecord(instrument, candle, premium)]);
  };
  return {
    interval: BEAT_MS,
    first: (now) => nextBeat(instrument, now),
    snapshot(now) {
      current = candles.startOf(now);
      return read(now, now);
    },
    update(now) {
      const finished = current;
      current = candles.startOf(now);
      return read(current === finished ? now : finished, now);
    },
  };
}
