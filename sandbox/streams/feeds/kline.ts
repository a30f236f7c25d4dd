/*
 * Builds the candle feed of one instrument and interval, and keeps the start of the last candle
 * sent in `current`. The snapshot has to run before the first update: with `current` still 0, an
 * update would take time 0 for a finished candle.
 */
import { KlineSchema } from '@/net/schema/generated/stream_pb';
import { candleAt, candleRecord } from '../../markets/candles';
import type { Instrument } from '../../markets/Instrument';
import type { Interval } from '../../markets/intervals';
import type { Feed } from '../Feed';
import { messageListPayload } from '../payload';
import { nextTickerTime, TICKER_INTERVAL_MS } from '../tickerTimes';

/** Sends the current candle. After a candle ends, sends its final state once. */
export function klineFeed(instrument: Instrument, interval: Interval, premium: number): Feed {
  let current = 0;
  const read = (time: number, now: number) => {
    const candle = candleAt(instrument, interval, time, now);
    return candle && messageListPayload(KlineSchema, [candleRecord(instrument, candle, premium)]);
  };
  return {
    interval: TICKER_INTERVAL_MS,
    firstUpdateAt: (now) => nextTickerTime(instrument, now),
    snapshot(now) {
      current = interval.startOf(now);
      return read(now, now);
    },
    update(now) {
      const finished = current;
      current = interval.startOf(now);
      // With one-minute candles, the first update after 12:01 finds `finished` at 12:00 and reads
      // that candle again. The next update reads the 12:01 candle.
      return read(current === finished ? now : finished, now);
    },
  };
}
