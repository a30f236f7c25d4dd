import type { Reader } from '@/lib/read';
import type { LookUp } from './defineLookUp';
import type { Outcome } from './outcome';

/**
 * Request that changes something at the exchange, such as an order, a transfer or a setting. Sent
 * by `sendOnce`.
 */
export interface Action<T> {
  /**
   * Only one action per key is pending at a time; see `useIsSending(key)`. Name both the change and
   * its target, as in `cancelWithdrawal 7`, so that a missing response blocks only the same change.
   */
  readonly key: string;
  /**
   * Keys of other actions that must be finished first, because this one would hide or undo their
   * result.
   */
  readonly awaits?: readonly string[];
  readonly path: string;
  /** Some old endpoints use GET for changes. `body` is then sent as the query. */
  readonly method?: 'GET';
  readonly body: object;
  /** Query parameters. A few endpoints need them in addition to the body. */
  readonly query?: Readonly<Record<string, string>>;
  readonly read: Reader<T>;
  /**
   * Identifies the action in the exchange's records, to check whether it went through if the
   * response is missing.
   */
  readonly lookUp: LookUp;
  /** Milliseconds to wait for further taps. Only the last tap is sent. */
  readonly pause?: number;
  /**
   * False if the action isn't started by a tap, such as a retry after a refusal. Otherwise it could
   * be taken for the second half of a double tap.
   */
  readonly isTap?: boolean;
  /**
   * For actions that sign the user out, such as deleting the account or changing the password. The
   * session is checked before the request is sent. If the exchange rejects the session later, it is
   * unclear whether this action has ended it or arrived too late.
   */
  readonly endsSession?: boolean;
  /**
   * For idempotent actions, such as closing a whole position by its ID. The next tap sends the
   * request again while the response is late or the records are being checked.
   */
  readonly mayRepeat?: boolean;
  /**
   * With `mayRepeat`: blocks further taps while the response is late, because it contains
   * information that no record has.
   */
  readonly needsResponse?: boolean;
  /**
   * Last check, right before the request is sent. If it returns false, nothing is sent, and
   * `checkBeforeSending` or the caller must show the reason.
   */
  readonly checkBeforeSending?: () => Promise<boolean>;
  /**
   * Gives `checkBeforeSending` more time (`SLOW_CHECK_LIMIT_MS`), because money depends on its
   * result.
   */
  readonly hasSlowCheck?: boolean;
  /**
   * For actions that the exchange accepts but carries out only in part: returns a message about the
   * actual result, or undefined if everything was carried out. The message is stored until the user
   * has seen it, even if the app is closed.
   */
  readonly deviationText?: (data: T) => string | undefined;
  /**
   * Called if the outcome isn't known after `LATE_AFTER_MS`. If `canSendAgain` is true, the sheet
   * for verification codes should close, so that the user can send the action again (see
   * `mayRepeat`). It is false while a refusal is being checked, as the user may have to correct a
   * code in that sheet.
   */
  readonly onLate?: (canSendAgain: boolean) => void;
  /** Called when the response is missing and the search in the records begins. */
  readonly onSearch?: () => void;
  /**
   * Shows the outcome. Must resolve only when the user has seen it, as the action is pending until
   * then.
   */
  readonly showOutcome?: (outcome: Outcome<T>) => unknown;
}
