import { MINUTE } from '@/lib/dates';
import type { Bar } from './Bar';
import { type Instrument, priceText, turnoverText, volumeText } from './Instrument';
import type { Interval } from './intervals';

export interface Candle extends Bar {
  /** In milliseconds. */
  start: number;
}

/** Returns the candle that contains `time`, with trades up to `now`. Null before the listing. */
export function candleAt(
  instrument: Instrument,
  interval: Interval,
  time: number,
  now: number,
): Candle | null {
  const start = interval.startOf(time);
  const first = Math.floor(instrument.openTime / MINUTE) * MINUTE;
  const from = Math.max(start, first);
  const end = interval.after(start);
  if (from > now || from >= end) return null;
  return { start, ...instrument.pricePath.between(from, Math.min(end, now)) };
}

/** Returns up to `limit` candles that start before `before`, newest first. */
export function candlesBefore(
  instrument: Instrument,
  interval: Interval,
  { before, limit, now }: { before: number; limit: number; now: number },
): Candle[] {
  const candles: Candle[] = [];
  let time = Math.min(before - 1, now);
  while (candles.length < limit) {
    const candle = candleAt(instrument, interval, time, now);
    if (!candle) break;
    candles.push(candle);
    time = candle.start - 1;
  }
  return candles;
}

/** Formats a candle like the exchange does, in the history and in streams. */
export const candleRecord = (instrument: Instrument, candle: Candle, premium?: number) => ({
  id: candle.start / 1000,
  open: priceText(instrument, candle.open, premium),
  close: priceText(instrument, candle.close, premium),
  high: priceText(instrument, candle.high, premium),
  low: priceText(instrument, candle.low, premium),
  vol: volumeText(instrument, candle.volume),
  amount: turnoverText(instrument, candle.turnover),
});
