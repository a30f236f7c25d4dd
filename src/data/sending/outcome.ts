import type { LookUpResult } from './defineLookUp';

export interface Refusal {
  readonly kind: 'refused';
  readonly code: string;
  readonly message: string;
}

/**
 * Returns whether the request was never sent because there was no connection. It can be sent again
 * unchanged, with the same verification codes. The exchange never uses this code for its own
 * refusals, see `mayHaveReachedExchange`.
 */
export const isUnsent = ({ code }: Refusal): boolean => code === '-1';

export type Outcome<T = unknown> =
  /**
   * Success. If it was found in the records, `data` is null and `found` has the IDs of the records.
   * `deviationText` is a message about a result that differs from the request.
   */
  | {
      readonly kind: 'placed';
      readonly data: T | null;
      readonly message?: string;
      readonly found?: readonly string[];
      readonly deviationText?: string;
    }
  /** Refused, nothing has changed. `message` is for the user. */
  | Refusal
  /** The action may have been carried out, or may still be. Only the records will show it. */
  | { readonly kind: 'unknown' }
  /** Not sent in time. It won't be sent any more. */
  | { readonly kind: 'dropped' }
  /**
   * Not sent because of an earlier action with the same key, or with a key in `Action.awaits`: it
   * is still pending, or the user sees its outcome only now.
   */
  | { readonly kind: 'busy' };

/** Converts what the records show into an outcome. If they show nothing, the outcome is unknown. */
export function outcomeOf(result: LookUpResult | null): Outcome<never> {
  if (!result) return { kind: 'unknown' };
  if (result === true) return { kind: 'placed', data: null };
  return 'deviationText' in result
    ? { kind: 'placed', data: null, ...result }
    : { kind: 'placed', data: null, found: result };
}
