import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { l10nTranslate } from '@/texts';
import type { Millis } from '../units';
import type { TimeBar, TimeSpan } from './TimeBar';

/**
 * Returns the same day and time one month later. If that month is too short, the date runs over
 * into the month after it: 31 January becomes 2 or 3 March.
 */
export function nextMonthSameTime(time: Millis): Millis {
  const date = new Date(time);
  return date.setUTCMonth(date.getUTCMonth() + 1);
}

type IntervalRow = [
  key: string,
  bar: string,
  milliseconds: Millis,
  multiplier: number,
  unit: TimeSpan,
];

/**
 * `multiplier` and `unit` don't always match the length of the interval. The chart calculates with
 * `milliseconds`, and with `next` for months.
 */
const INTERVAL_ROWS: readonly IntervalRow[] = [
  ['Time', '1min', MINUTE, 15, 'minute'],
  ['1m', '1min', MINUTE, 1, 'minute'],
  ['3m', '3min', 3 * MINUTE, 3, 'minute'],
  ['5m', '5min', 5 * MINUTE, 5, 'minute'],
  ['15m', '15min', 15 * MINUTE, 15, 'minute'],
  ['30m', '30min', 30 * MINUTE, 30, 'minute'],
  ['1H', '60min', HOUR, 1, 'minute'],
  ['2H', '2h', 2 * HOUR, 2, 'hour'],
  ['4H', '4h', 4 * HOUR, 4, 'hour'],
  ['6H', '6h', 6 * HOUR, 6, 'hour'],
  ['12H', '12h', 12 * HOUR, 12, 'hour'],
  ['1D', '1day', DAY, 1, 'day'],
  ['1W', '1week', 7 * DAY, 7, 'week'],
  ['1M', '1month', 30 * DAY, 1, 'month'],
];

/** Positions 12 and 13 belong to intervals that are no longer offered. */
const sortOrderOf = (position: number) => (position < 12 ? position : position + 2);

const UNIT_TEXTS: Readonly<Record<string, string>> = {
  m: 'kline_min',
  H: 'kline_hour',
  D: 'kline_day',
  W: 'kline_week',
  M: 'kline_month',
};

/** Returns the label of an interval: for `15m`, "15" and the translated word for minutes. */
function showNameOf(key: string): string {
  const unit = UNIT_TEXTS[key.slice(-1)];
  return key !== 'Time' && unit
    ? key.slice(0, -1) + l10nTranslate(unit)
    : l10nTranslate('kline_time');
}

/** Returns the intervals offered on all candle charts, with labels in the current language. */
export const buildKlineIntervalOptions = (): TimeBar[] =>
  INTERVAL_ROWS.map(([key, bar, milliseconds, multiplier, timespan], position) => ({
    key,
    bar,
    milliseconds,
    multiplier,
    timespan,
    showName: showNameOf(key),
    isUtc: true,
    locale: 'en',
    sortOrder: sortOrderOf(position),
    intraDay: key === 'Time',
    ...(key === '1M' && { next: nextMonthSameTime }),
  }));
