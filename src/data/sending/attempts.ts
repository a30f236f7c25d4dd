import { DAY, MINUTE, SECOND } from '@/lib/dates';
import { anything, flag, integer, list, oneOf, optional, record, text } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import type { Outcome } from './outcome';

/**
 * A change from its tap on. It is on the disk before it leaves, and stays for a while after its user has
 * read what came of it: another one like it must not take its record for its own.
 */
export interface Attempt {
  readonly id: string;
  /** Whose it is; null for guests, who register or reset a password. */
  readonly uid: string | null;
  /** The one under which `sendOnce` lets a single change go at a time. */
  readonly key: string;
  readonly kind: string;
  readonly wanted: unknown;
  /** A second one could do no harm: it waits for nothing. */
  readonly mayRepeat: boolean;
  /** Once it is done nobody is signed in: its user hears of it all the same. */
  readonly endsSession: boolean;
  /** Exchange time at which it left, in milliseconds; before that the time of its tap. */
  readonly at: number;
  readonly hasLeft: boolean;
  /** Its user hasn't read yet what came of it. */
  readonly isOpen: boolean;
  /** Null as long as it is on its way, or looked for. */
  readonly outcome: Known | null;
}

/** Of an outcome, what there is to tell. */
interface Known {
  readonly kind: 'placed' | 'refused' | 'unknown';
  /** What else has come of it, or why it was refused. */
  readonly words: string | null;
  /** By which its records know it. */
  readonly found: readonly string[];
  /** Exchange time since when this is known, in milliseconds. */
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
    record<Known>({
      kind: oneOf('placed', 'refused', 'unknown'),
      words: optional(text),
      found: list(text),
      at: integer,
    }),
  ),
});

const attempts = secureEntries('onItsWay:', readAttempt);

const REMEMBERED_MS = 5 * MINUTE;
/** Whoever hasn't signed in for so long looks at the records anyway. */
const LONGEST_MS = 30 * DAY;

const write = (attempt: Attempt) => attempts.set(attempt.id, attempt);

export const forgetAttempt = ({ id }: Pick<Attempt, 'id'>) => attempts.remove(id);

export const allAttempts = attempts.all;

/** Whether its user is there to read what came of it: also as a guest, where it may have signed him out. */
export function isForUser(
  { uid, endsSession, hasLeft, outcome }: Attempt,
  reader: string | null,
): boolean {
  const mayHaveEnded = endsSession && hasLeft && outcome?.kind !== 'refused';
  return uid === reader || (mayHaveEnded && reader === null);
}

/** Those of which this user has yet to read what came of them, the oldest first. */
export async function openAttempts(uid: string | null, patience = 10 * SECOND): Promise<Attempt[]> {
  await attempts.readOtherTabs(patience);
  return allAttempts()
    .filter((one) => one.isOpen && isForUser(one, uid))
    .sort((one, other) => one.at - other.at);
}

/**
 * The one question that decides whether another one may leave: of what has left under these keys, in any
 * tab or before a restart, has its user read what came of it?
 */
export async function unreadAttempts(
  uid: string | null,
  keys: readonly string[],
): Promise<Attempt[]> {
  await attempts.readOtherTabs();
  return knownUnread(uid, keys);
}

/** As far as this tab knows. */
export const knownUnread = (uid: string | null, keys: readonly string[]): Attempt[] =>
  allAttempts().filter(
    (one) => one.isOpen && one.hasLeft && one.uid === uid && keys.includes(one.key),
  );

/** Another tab may have told it in the meantime. */
export async function isUnread({ id }: Attempt): Promise<boolean> {
  await attempts.readOtherTabs();
  return attempts.get(id)?.isOpen === true;
}

/** Answers later whether another tab has sent something under this key since, whatever came of it. */
export function watchOtherTabs(uid: string | null, key: string): () => Promise<boolean> {
  const sent = () =>
    allAttempts().filter((one) => one.uid === uid && one.key === key && one.hasLeft);
  const known = new Set(sent().map(({ id }) => id));
  return async () => {
    await attempts.readOtherTabs();
    return sent().some(({ id }) => !known.has(id));
  };
}

type NewAttempt = Omit<Attempt, 'at' | 'hasLeft' | 'isOpen' | 'outcome'>;

const attemptOf = (fields: NewAttempt, hasLeft: boolean): Attempt => ({
  ...fields,
  at: serverNowMs(),
  hasLeft,
  isOpen: true,
  outcome: null,
});

/** For what can't leave at once: its user has tapped, and hears if the app ends before it leaves. */
export function noteTap(fields: NewAttempt) {
  // Of several taps of a user the last one counts.
  for (const one of allAttempts()) {
    if (one.uid === fields.uid && one.key === fields.key && !one.hasLeft) forgetAttempt(one);
  }
  void write(attemptOf(fields, false));
}

/** Ends when it is on the disk: only then may the change leave. */
export async function beginAttempt(fields: NewAttempt): Promise<Attempt> {
  const attempt = attemptOf(fields, true);
  await write(attempt);
  return attempt;
}

/** Written down until it has been read. */
export function keepOutcome(attempt: Attempt, outcome: Outcome): Attempt {
  if (outcome.kind === 'dropped' && attempt.hasLeft) {
    const dropped = { ...attempt, hasLeft: false };
    void write(dropped);
    return dropped;
  }
  const known = knownOf(outcome);
  if (!known) return attempt;
  const answered = { ...attempt, outcome: { ...known, at: serverNowMs() } };
  void write(answered);
  return answered;
}

function knownOf(outcome: Outcome): Omit<Known, 'at'> | null {
  const { kind } = outcome;
  if (kind === 'placed')
    return { kind, words: outcome.instead ?? null, found: outcome.found ?? [] };
  if (kind === 'refused') return { kind, words: outcome.message, found: [] };
  return kind === 'unknown' ? { kind, words: null, found: [] } : null;
}

/** Null where nobody knows yet: that is looked for once more before it is told. */
export function keptOutcome({ outcome }: Attempt): Outcome | null {
  if (!outcome || outcome.kind === 'unknown') return null;
  const { kind, words, found } = outcome;
  return kind === 'refused'
    ? { kind, code: '', message: words ?? '' }
    : { kind, data: null, found, ...(words !== null && { instead: words }) };
}

/** Its user has read what came of it. For a while it still tells others like it apart. */
export function closeAttempt(attempt: Attempt) {
  // Another tab, or another tap, may have closed it before.
  if (!attempts.get(attempt.id)?.isOpen) return;
  if (!attempt.hasLeft || attempt.outcome?.kind === 'refused') return forgetAttempt(attempt);
  void write({ ...attempt, isOpen: false });
  setTimeout(() => forgetAttempt(attempt), REMEMBERED_MS);
}

/**
 * For a sign-in: a guest who comes after this user may be anybody, and reads nothing of those before. What one
 * of them did as a guest his own sign-in tells him; what had signed him out waits until he is back.
 */
export function hideFromGuests(uid: string) {
  for (const one of allAttempts()) {
    if (!one.isOpen || one.uid === uid || !isForUser(one, null)) continue;
    if (one.uid === null) closeAttempt(one);
    else void write({ ...one, endsSession: false });
  }
}

/** What a page that was closed had no time to forget: it names sums and addresses. */
export function forgetOldAttempts() {
  for (const one of allAttempts()) {
    if (serverNowMs() - one.at > (one.isOpen ? LONGEST_MS : REMEMBERED_MS)) forgetAttempt(one);
  }
}
