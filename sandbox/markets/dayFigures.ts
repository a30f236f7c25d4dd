import { DAY, MINUTE } from '@/lib/dates';
import { type Bar, joinBars } from './Bar';
import { type Instrument, priceText, turnoverText, volumeText } from './Instrument';

/** Bars of the last 24 hours up to the start of the current minute. Recalculated every minute. */
const cachedBars = new WeakMap<Instrument, { minute: number; bar: Bar | null }>();

/**
 * Returns the bar of the last 24 hours, or of less if trading started later. It begins at a full
 * minute.
 */
export function last24Hours(instrument: Instrument, now: number): Bar {
  const { pricePath, openTime } = instrument;
  const minute = Math.floor(now / MINUTE);
  let cached = cachedBars.get(instrument);
  if (cached?.minute !== minute) {
    const to = minute * MINUTE;
    const from = Math.max(to - DAY, Math.ceil(openTime / MINUTE) * MINUTE);
    cached = { minute, bar: from < to ? pricePath.between(from, to) : null };
    cachedBars.set(instrument, cached);
  }
  const current = pricePath.minuteUntil(now);
  return cached.bar ? joinBars(cached.bar, current) : current;
}

const percentOf = (bar: Bar) => ((bar.close / bar.open - 1) * 100).toFixed(2);

export interface DayFigures {
  open: string;
  close: string;
  high: string;
  low: string;
  vol: string;
  /** Turnover. */
  amount: string;
  /** Change in percent. */
  rose: string;
}

/** Formats the figures of a ticker with the symbol's number of decimals. */
export function dayFigures(instrument: Instrument, now: number): DayFigures {
  const bar = last24Hours(instrument, now);
  return {
    open: priceText(instrument, bar.open),
    close: priceText(instrument, bar.close),
    high: priceText(instrument, bar.high),
    low: priceText(instrument, bar.low),
    vol: volumeText(instrument, bar.volume),
    amount: turnoverText(instrument, bar.turnover),
    rose: percentOf(bar),
  };
}
