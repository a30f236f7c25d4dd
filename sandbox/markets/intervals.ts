import { DAY, HOUR, MINUTE } from '@/lib/dates';

const LENGTHS: Record<string, number> = {
  '1min': MINUTE,
  '3min': 3 * MINUTE,
  '5min': 5 * MINUTE,
  '15min': 15 * MINUTE,
  '30min': 30 * MINUTE,
  '60min': HOUR,
  '2h': 2 * HOUR,
  '4h': 4 * HOUR,
  '6h': 6 * HOUR,
  '12h': 12 * HOUR,
  '1day': DAY,
};

/** 1970-01-05, the first Monday of Unix time. */
const MONDAY = 4 * DAY;
const WEEK = 7 * DAY;

/** Length of candles. They all start in UTC: weeks on Monday, months on the first day. */
export interface Interval {
  /** Returns the start of the candle that contains `time`. */
  startOf(time: number): number;
  /** Returns the start of the next candle. `start` is the start of the current one. */
  after(start: number): number;
}

const fixedInterval = (length: number, offset = 0): Interval => ({
  startOf: (time) => Math.floor((time - offset) / length) * length + offset,
  after: (start) => start + length,
});

const monthFrom = (time: number, months: number) => {
  const date = new Date(time);
  return Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + months);
};

const INTERVALS = new Map<string, Interval>([
  ...Object.entries(LENGTHS).map(([name, length]) => [name, fixedInterval(length)] as const),
  ['1week', fixedInterval(WEEK, MONDAY)],
  ['1month', { startOf: (time) => monthFrom(time, 0), after: (start) => monthFrom(start, 1) }],
]);

export const intervalNamed = (name: string): Interval | null => INTERVALS.get(name) ?? null;
