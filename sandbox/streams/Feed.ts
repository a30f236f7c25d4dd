import type { Payload } from './payload';

/** Where a channel's content comes from. It is asked only while someone listens. */
export interface Feed {
  /** Milliseconds from one push to the next at the usual pace of the market. */
  interval: number;
  /** When the first push is due, where the moment matters. */
  first?(now: number): number;
  /**
   * The present state, for a new subscriber, with at most `top` past entries where the channel has
   * any; null when there is nothing to say yet.
   */
  snapshot(now: number, top: number): Payload | null;
  /** What is new since the last push; null for nothing. */
  update(now: number): Payload | null;
  /** Some channels give their time in microseconds, the others as a date and time. */
  microseconds?: boolean;
}
