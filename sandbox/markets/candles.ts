import { MINUTE } from '@/lib/dates';
import type { Bar } from './Bar';
import { type Instrument, priceText, turnoverText, volumeText } from './Instrument';
import type { Interval } from './intervals';

export interface Candle extends Bar {
  /** In milliseconds. */
  start: number;
}

/** The candle that `time` lies in, as far as it has come by `now`; null before the listing. */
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
  return { start, ...instrument.path.between(from, Math.min(end, now)) };
}

/** Up to `limit` candles that begin before `before`, the newest first. */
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

/** A candle as the exchange writes it, in history and streams alike. */
export const candleRecord = (instrument: Instrument, candle: Candle, premium?: number) => ({
  id: candle.start / 1000,
  open: priceText(instrument, candle.open, premium),
  close: priceText(instrument, candle.close, premium),
  high: priceText(instrument, candle.high, premium),
  low: priceText(instrument, candle.low, premium),
  vol: volumeText(instrument, candle.volume),
  amount: turnoverText(instrument, candle.turnover),
});
