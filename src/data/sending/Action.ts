import type { Reader } from '@/lib/read';
import type { LookUp } from './lookUp';
import type { Outcome } from './outcome';

/** A change at the exchange, as `sendOnce` takes it. */
export interface Action<T> {
  /**
   * One action at a time goes by each key; `useIsSending(key)` tells its button. It names the change and
   * the thing that is changed, so that a lost request holds up nothing but its equal.
   */
  readonly key: string;
  /** Keys of other changes that it waits for, too: of a lost one it would hide, or undo, what came of it. */
  readonly awaits?: readonly string[];
  readonly path: string;
  /** Some old paths change things by GET: the body is then their query. */
  readonly method?: 'GET';
  readonly body: object;
  /** A few paths take part of it in their address. */
  readonly query?: Readonly<Record<string, string>>;
  readonly read: Reader<T>;
  /** What tells it apart from others, and finds it again. */
  readonly find: LookUp;
  /** How long further taps are waited for, in milliseconds: the last one counts. */
  readonly pause?: number;
  /** False for what follows a refusal by itself: a quick one is no second tap. */
  readonly isTap?: boolean;
  /**
   * Deleting the account, a new password: once it is done nobody is signed in. The session is looked at
   * before: if it is refused later, nobody knows whether this has ended it, or has come too late.
   */
  readonly endsSession?: boolean;
  /**
   * A second one could do no harm, as with closing a whole position by its id: the next tap sends it
   * while the answer is late, or is looked for.
   */
  readonly mayRepeat?: boolean;
  /** With `mayRepeat`: a second tap waits for the answer all the same, as that tells what no record does. */
  readonly needsAnswer?: boolean;
  /** Looks right before it leaves whether it still may. Who answers false has told the user why, or does so next. */
  readonly mayLeave?: () => Promise<boolean>;
  /** Money depends on what `mayLeave` finds: that may take longer, see `DECIDING_MS`. */
  readonly decides?: boolean;
  /**
   * For an exchange that says yes to what it has carried out in part: what has come of it, in words.
   * They wait for the user, too, if the app ends before he has read them.
   */
  readonly instead?: (data: T) => string | undefined;
  /**
   * Called when nothing is certain in time; with whether its sheet for codes makes room for another one
   * (see `mayRepeat`). A refusal that is being checked is told in that sheet: a code may be mistyped.
   */
  readonly onLate?: (makesRoom: boolean) => void;
  /** Called when the answer is lost, and looking for the record begins. */
  readonly onSearch?: () => void;
  /** Says what came of it, and ends when the user has read that: until then it isn't over. */
  readonly tell?: (outcome: Outcome<T>) => unknown;
}
