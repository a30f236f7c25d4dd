import { DAY } from '@/lib/dates';

/** In milliseconds. */
export interface Term {
  readonly start: number;
  /** When its interest is paid. */
  readonly end: number;
}

/**
 * The term of what is subscribed at this time: it begins with the next day, at 00:00 UTC. Without a
 * lock period interest is paid every day.
 */
export function termOf(subscribed: number, lockPeriod: number): Term {
  const start = (Math.floor(subscribed / DAY) + 1) * DAY;
  return { start, end: start + (lockPeriod || 1) * DAY };
}
