import { countdownParts, DAY } from '@/lib/dates';
import { zeroPaddedText } from '@/lib/text/zeroPaddedText';
import type { Millis } from '../units';

export type TimeSpan = 'second' | 'minute' | 'hour' | 'day' | 'week' | 'month' | 'quarter' | 'year';

/** Interval of candles, identified by its `key`. */
export interface TimeBar {
  readonly key: string;
  /** Name of the interval at the exchange. */
  readonly bar: string;
  readonly milliseconds: Millis;
  readonly multiplier: number;
  readonly timespan: TimeSpan;
  readonly showName: string;
  readonly isUtc: boolean;
  readonly locale: string;
  readonly sortOrder: number;
  /** Whether to paint a line of closing prices instead of candles. */
  readonly intraDay: boolean;
  /**
   * Returns the open time of the next candle. Only for intervals of varying length, such as months.
   */
  readonly next?: (time: Millis) => Millis;
}

export const closeTimeOf = (openTime: Millis, { next, milliseconds }: TimeBar): Millis =>
  next ? next(openTime) : openTime + milliseconds;

const twoDigits = (count: number) => (count < 10 ? `0${count}` : String(count));

/**
 * Formats the open time of a candle, in more detail for shorter intervals. Candles of a day or
 * longer open at midnight UTC, so their dates are in UTC: in American time zones, the local date
 * would be the day before.
 */
export function candleTimeText(time: Millis, { milliseconds }: TimeBar): string {
  const date = new Date(time);
  if (milliseconds >= DAY)
    return `${date.getUTCFullYear()}/${twoDigits(date.getUTCMonth() + 1)}/${twoDigits(date.getUTCDate())}`;
  const day = `${twoDigits(date.getMonth() + 1)}/${twoDigits(date.getDate())}`;
  const minute = `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
  return milliseconds < 60_000 ? `${minute}:${twoDigits(date.getSeconds())}` : `${day} ${minute}`;
}

/**
 * Formats the time until a candle closes: `0:05:09`, or `2D 5H` from one day on. Returns null once
 * it has closed.
 */
export function formatBarCountdown(closeTime: Millis, now: Millis): string | null {
  const remaining = closeTime - now;
  if (remaining < 0) return null;
  const { days, hours, minutes, seconds } = countdownParts(remaining);
  if (days > 0) return `${days}D ${hours}H`;
  return `${hours}:${zeroPaddedText(minutes, 2)}:${zeroPaddedText(seconds, 2)}`;
}
