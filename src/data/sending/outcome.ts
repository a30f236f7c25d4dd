import type { Seen } from './lookUp';

export interface Refusal {
  readonly kind: 'refused';
  readonly code: string;
  readonly message: string;
}

/**
 * Whether it has never got out, for want of a connection. Nothing is wrong with it: the same can be sent again,
 * with the same codes. Of the exchange's own refusals none has this code, see `mayHaveArrived`.
 */
export const isUnsent = ({ code }: Refusal): boolean => code === '-1';

export type Outcome<T = unknown> =
  /** Found in the records it has no data, but their ids; `instead` says what came of it otherwise. */
  | {
      readonly kind: 'placed';
      readonly data: T | null;
      readonly message?: string;
      readonly found?: readonly string[];
      readonly instead?: string;
    }
  /** Nothing has happened; the message is for the user. */
  | Refusal
  /** It may have been carried out, or may still be: only the records will tell. */
  | { readonly kind: 'unknown' }
  /** It couldn't leave in time, and never will. */
  | { readonly kind: 'dropped' }
  /**
   * Nothing was sent: another one is still on its way under this key, or its user had yet to read what
   * came of it, and reads that now.
   */
  | { readonly kind: 'busy' };

/** What the records say after a lost answer. */
export function outcomeOf(seen: Seen | null): Outcome<never> {
  if (!seen) return { kind: 'unknown' };
  if (seen === true) return { kind: 'placed', data: null };
  return 'instead' in seen
    ? { kind: 'placed', data: null, ...seen }
    : { kind: 'placed', data: null, found: seen };
}
