import type { Reader } from '@/lib/read';

/** Where the symbols of a market come from. */
export interface MarketInfo<Info> {
  /** The last answer is kept here, so that the next start has something to show at once. */
  readonly storedKey: string;
  readonly read: Reader<Info>;
  /** Null when the exchange can't be reached or says no. */
  fetch(): Promise<Info | null>;
  /** Throws when there is nothing in it. */
  publish(info: Info): void;
}
