import { DAY } from '@/lib/dates';

/** Start and end in epoch milliseconds. */
export interface Term {
  readonly start: number;
  /** Also the time at which the interest is paid. */
  readonly end: number;
}

/**
 * Returns the term for a subscription made at `subscribed`. It starts at the next 00:00 UTC. With a
 * lock period of 0 it lasts one day, as interest is paid daily.
 */
export function termOf(subscribed: number, lockPeriod: number): Term {
  const start = (Math.floor(subscribed / DAY) + 1) * DAY;
  return { start, end: start + (lockPeriod || 1) * DAY };
}
