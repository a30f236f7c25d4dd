import { countdownParts, DAY } from '@/lib/dates';
import { zeroPaddedText } from '@/lib/text/zeroPaddedText';
import type { Millis } from '../units';

export type TimeSpan = 'second' | 'minute' | 'hour' | 'day' | 'week' | 'month' | 'quarter' | 'year';

/** An interval of candles. Two with the same key are the same interval. */
export interface TimeBar {
  readonly key: string;
  /** The name that the exchange knows it by. */
  readonly bar: string;
  readonly milliseconds: Millis;
  readonly multiplier: number;
  readonly timespan: TimeSpan;
  readonly showName: string;
  readonly isUtc: boolean;
  readonly locale: string;
  readonly sortOrder: number;
  /** Drawn as a line of closing prices instead of candles. */
  readonly intraDay: boolean;
  /** For intervals whose length differs from one to the next. */
  readonly next?: (time: Millis) => Millis;
}

export const closeTimeOf = (openTime: Millis, { next, milliseconds }: TimeBar): Millis =>
  next ? next(openTime) : openTime + milliseconds;

const two = (count: number) => (count < 10 ? `0${count}` : String(count));

/**
 * As on the time axis: the shorter the interval, the finer the text. Days and longer candles begin
 * at midnight UTC, which west of it is still the day before.
 */
export function candleTimeText(time: Millis, { milliseconds }: TimeBar): string {
  const at = new Date(time);
  if (milliseconds >= DAY)
    return `${at.getUTCFullYear()}/${two(at.getUTCMonth() + 1)}/${two(at.getUTCDate())}`;
  const day = `${two(at.getMonth() + 1)}/${two(at.getDate())}`;
  const minute = `${two(at.getHours())}:${two(at.getMinutes())}`;
  return milliseconds < 60_000 ? `${minute}:${two(at.getSeconds())}` : `${day} ${minute}`;
}

/** 0:05:09, from one day on 2D 5H; nothing once the time has passed. */
export function formatBarCountdown(closeTime: Millis, now: Millis): string | null {
  const left = closeTime - now;
  if (left < 0) return null;
  const { days, hours, minutes, seconds } = countdownParts(left);
  if (days > 0) return `${days}D ${hours}H`;
  return `${hours}:${zeroPaddedText(minutes, 2)}:${zeroPaddedText(seconds, 2)}`;
}
