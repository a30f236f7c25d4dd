import type { Reader } from '@/lib/read';

/** Where the symbols of a market come from. */
export interface MarketInfo<Info> {
  readonly path: string;
  readonly read: Reader<Info>;
  /** The last answer is kept here, so that the next start has something to show at once. */
  readonly storedKey: string;
  /** What of an answer is worth keeping; it must still be readable. */
  toKeep(info: Info): Info;
  /** Throws when there is nothing in it. */
  publish(info: Info): void;
}
