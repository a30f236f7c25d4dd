import { DAY, MINUTE, SECOND } from '@/lib/dates';
import { anything, flag, integer, list, oneOf, optional, record, text } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import type { Outcome } from './outcome';

/**
 * Stored entry for one action. It is written before the request is sent, and stays for
 * `KEEP_SEEN_MS` after the user has seen the outcome. Otherwise a later, identical action could
 * mistake the record of this one for its own.
 */
export interface Attempt {
  readonly id: string;
  /** User who sent the action. Null for guests, who can register or reset a password. */
  readonly uid: string | null;
  /** See `Action.key`. */
  readonly key: string;
  /** See `defineLookUp`. */
  readonly kind: string;
  /** See `LookUp.wanted`. */
  readonly wanted: unknown;
  /** See `Action.mayRepeat`. */
  readonly mayRepeat: boolean;
  /** See `Action.endsSession`. The outcome may then also be shown while nobody is signed in. */
  readonly endsSession: boolean;
  /**
   * Exchange time in milliseconds when the request was sent, or when the user tapped if it hasn't
   * been sent yet.
   */
  readonly at: number;
  /** Whether the request was sent. */
  readonly hasLeft: boolean;
  /** True until the user has seen the outcome. */
  readonly isOpen: boolean;
  /** Null while the request is in flight or the records are being checked. */
  readonly outcome: StoredOutcome | null;
}

/** The part of an `Outcome` that the user sees. */
interface StoredOutcome {
  readonly kind: 'placed' | 'refused' | 'unknown';
  /**
   * Message about a result that differs from the request (see `Action.deviationText`), or the
   * reason for a refusal.
   */
  readonly words: string | null;
  /** IDs of the exchange's records for this action. */
  readonly found: readonly string[];
  /** Exchange time in milliseconds when the outcome became known. */
  readonly at: number;
}

const readAttempt = record<Attempt>({
  id: text,
  uid: optional(text),
  key: text,
  kind: text,
  wanted: anything,
  mayRepeat: flag,
  endsSession: flag,
  at: integer,
  hasLeft: flag,
  isOpen: flag,
  outcome: optional(
    record<StoredOutcome>({
      kind: oneOf('placed', 'refused', 'unknown'),
      words: optional(text),
      found: list(text),
      at: integer,
    }),
  ),
});

const attempts = secureEntries('onItsWay:', readAttempt);

const KEEP_SEEN_MS = 5 * MINUTE;
/**
 * Unseen outcomes are deleted after this time. Users who return that late check their records
 * anyway.
 */
const KEEP_UNSEEN_MS = 30 * DAY;

const write = (attempt: Attempt) => attempts.set(attempt.id, attempt);

export const forgetAttempt = ({ id }: Pick<Attempt, 'id'>) => attempts.remove(id);

export const allAttempts = attempts.all;

/**
 * Returns whether `reader` may see the outcome: the user who sent the action, or a guest if the
 * action may have signed that user out.
 */
export function canSeeOutcome(
  { uid, endsSession, hasLeft, outcome }: Attempt,
  reader: string | null,
): boolean {
  const mayHaveEndedSession = endsSession && hasLeft && outcome?.kind !== 'refused';
  return uid === reader || (mayHaveEndedSession && reader === null);
}

/** Returns the attempts whose outcome this user hasn't seen yet, oldest first. */
export async function findAttemptsToShow(
  uid: string | null,
  timeout = 10 * SECOND,
): Promise<Attempt[]> {
  await attempts.readOtherTabs(timeout);
  return allAttempts()
    .filter((attempt) => attempt.isOpen && canSeeOutcome(attempt, uid))
    .sort((attempt, other) => attempt.at - other.at);
}

/**
 * Returns the sent attempts with these keys whose outcome the user hasn't seen yet, including those
 * of other tabs and from before a restart. As long as there are any, no further action with these
 * keys is sent, unless it may be repeated.
 */
export async function findUnseenAttempts(
  uid: string | null,
  keys: readonly string[],
): Promise<Attempt[]> {
  await attempts.readOtherTabs();
  return getLoadedUnseenAttempts(uid, keys);
}

/** Like `findUnseenAttempts`, but only with what this tab already knows. */
export const getLoadedUnseenAttempts = (uid: string | null, keys: readonly string[]): Attempt[] =>
  allAttempts().filter(
    (attempt) =>
      attempt.isOpen && attempt.hasLeft && attempt.uid === uid && keys.includes(attempt.key),
  );

/** Reads the stored entry again, as another tab may have shown the outcome in the meantime. */
export async function isOutcomeUnseen({ id }: Attempt): Promise<boolean> {
  await attempts.readOtherTabs();
  return attempts.get(id)?.isOpen === true;
}

/**
 * Returns a function that checks whether another tab has sent an action with this key since this
 * call, whatever its outcome.
 */
export function watchOtherTabs(uid: string | null, key: string): () => Promise<boolean> {
  const findSent = () =>
    allAttempts().filter(
      (attempt) => attempt.uid === uid && attempt.key === key && attempt.hasLeft,
    );
  const earlierIds = new Set(findSent().map(({ id }) => id));
  return async () => {
    await attempts.readOtherTabs();
    return findSent().some(({ id }) => !earlierIds.has(id));
  };
}

type NewAttempt = Omit<Attempt, 'at' | 'hasLeft' | 'isOpen' | 'outcome'>;

const createAttempt = (fields: NewAttempt, { hasLeft }: Pick<Attempt, 'hasLeft'>): Attempt => ({
  ...fields,
  at: serverNowMs(),
  hasLeft,
  isOpen: true,
  outcome: null,
});

/**
 * Stores a tap whose request can't be sent immediately. If the app is closed before it is sent, the
 * user is notified after the restart.
 */
export function storeUnsentTap(fields: NewAttempt) {
  // Only the last of several taps counts.
  for (const attempt of allAttempts()) {
    if (attempt.uid === fields.uid && attempt.key === fields.key && !attempt.hasLeft)
      forgetAttempt(attempt);
  }
  void write(createAttempt(fields, { hasLeft: false }));
}

/**
 * Resolves when the attempt is stored on the device, or when that takes too long. The request must
 * not be sent earlier.
 */
export async function beginAttempt(fields: NewAttempt): Promise<Attempt> {
  const attempt = createAttempt(fields, { hasLeft: true });
  await write(attempt);
  return attempt;
}

/** Stores the outcome until the user has seen it. Returns the updated attempt. */
export function storeOutcome(attempt: Attempt, outcome: Outcome): Attempt {
  if (outcome.kind === 'dropped' && attempt.hasLeft) {
    const dropped = { ...attempt, hasLeft: false };
    void write(dropped);
    return dropped;
  }
  const storedOutcome = toStoredOutcome(outcome);
  if (!storedOutcome) return attempt;
  const updated = { ...attempt, outcome: { ...storedOutcome, at: serverNowMs() } };
  void write(updated);
  return updated;
}

function toStoredOutcome(outcome: Outcome): Omit<StoredOutcome, 'at'> | null {
  const { kind } = outcome;
  if (kind === 'placed')
    return { kind, words: outcome.deviationText ?? null, found: outcome.found ?? [] };
  if (kind === 'refused') return { kind, words: outcome.message, found: [] };
  return kind === 'unknown' ? { kind, words: null, found: [] } : null;
}

/**
 * Returns the stored outcome. Null if it is unknown: it must then be searched for again before it
 * is shown.
 */
export function storedOutcomeOf({ outcome }: Attempt): Outcome | null {
  if (!outcome || outcome.kind === 'unknown') return null;
  const { kind, words, found } = outcome;
  return kind === 'refused'
    ? { kind, code: '', message: words ?? '' }
    : { kind, data: null, found, ...(words !== null && { deviationText: words }) };
}

/**
 * Marks the outcome as seen. The entry stays for `KEEP_SEEN_MS`, to distinguish the action from
 * identical ones.
 */
export function markOutcomeSeen(attempt: Attempt) {
  // Another tab or another tap may have closed it already.
  if (!attempts.get(attempt.id)?.isOpen) return;
  if (!attempt.hasLeft || attempt.outcome?.kind === 'refused') return forgetAttempt(attempt);
  void write({ ...attempt, isOpen: false });
  setTimeout(() => forgetAttempt(attempt), KEEP_SEEN_MS);
}

/**
 * Hides earlier outcomes from guests who use this device after `uid`, as they may be other people.
 * Outcomes of actions that a guest has sent, such as a registration, are marked as seen: the
 * sign-in that follows shows the result. Outcomes of actions that have signed another user out wait
 * for that user's next sign-in.
 */
export function hideOutcomesFromGuests(uid: string) {
  for (const attempt of allAttempts()) {
    if (!attempt.isOpen || attempt.uid === uid || !canSeeOutcome(attempt, null)) continue;
    if (attempt.uid === null) markOutcomeSeen(attempt);
    // Without `endsSession`, only the user who sent the action can see the outcome.
    else void write({ ...attempt, endsSession: false });
  }
}

/** Deletes entries that a closed tab couldn't delete itself. They contain amounts and addresses. */
export function forgetOldAttempts() {
  for (const attempt of allAttempts()) {
    if (serverNowMs() - attempt.at > (attempt.isOpen ? KEEP_UNSEEN_MS : KEEP_SEEN_MS))
      forgetAttempt(attempt);
  }
}
