import { type Bar, joinBars } from './Bar';
import type { Instrument } from './Instrument';
import { DAY, MINUTE, type PricePath } from './PricePath';

const fullMinutes = new WeakMap<PricePath, { minute: number; bar: Bar }>();

/** The last 24 hours, counted from a full minute, up to `now`. */
export function lastDay(path: PricePath, now: number): Bar {
  const minute = Math.floor(now / MINUTE);
  let known = fullMinutes.get(path);
  if (known?.minute !== minute) {
    known = { minute, bar: path.between(minute * MINUTE - DAY, minute * MINUTE) };
    fullMinutes.set(path, known);
  }
  return joinBars(known.bar, path.minuteUntil(now));
}

const percent = (bar: Bar) => ((bar.close / bar.open - 1) * 100).toFixed(2);

export interface DayFigures {
  open: string;
  close: string;
  high: string;
  low: string;
  vol: string;
  /** Turnover in the quote coin; for futures before the contract's size is applied. */
  amount: string;
  /** Change in per cent. */
  rose: string;
}

/** The figures of a ticker, as texts in the instrument's precision. */
export function dayFigures(instrument: Instrument, now: number): DayFigures {
  const bar = lastDay(instrument.path, now);
  const price = (value: number) => (value * instrument.premium).toFixed(instrument.priceDecimals);
  return {
    open: price(bar.open),
    close: price(bar.close),
    high: price(bar.high),
    low: price(bar.low),
    vol: (bar.volume / instrument.unit).toFixed(instrument.volumeDecimals),
    amount: (bar.turnover / instrument.unit).toFixed(2),
    rose: percent(bar),
  };
}
