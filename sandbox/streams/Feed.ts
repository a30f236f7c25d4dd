import type { Payload } from './payload';

/** Source of a channel's data. Only called while the channel has subscribers. */
export interface Feed {
  /** Milliseconds between two updates, at the normal pace of the market. */
  interval: number;
  /** Time of the first update, for channels that must send at a certain moment. */
  firstUpdateAt?(now: number): number;
  /**
   * Returns the current state for a new subscriber, or null if there is none yet. `top` limits the
   * number of past entries, in channels that have them.
   */
  snapshot(now: number, top: number): Payload | null;
  /** Returns the changes since the last call, or null if there are none. */
  update(now: number): Payload | null;
  /** Whether the channel sends its time in microseconds, instead of as date and time. */
  usesMicroseconds?: boolean;
}
