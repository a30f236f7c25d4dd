import { DAY, MINUTE, SECOND } from '@/lib/dates';
import { anything, flag, integer, oneOf, optional, record, text } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { serverNowMs } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { isNativeShell } from '@/platform/shell';
import { kvStore } from '@/platform/storage';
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
  /** Null until something is certain. */
  readonly outcome: Known | null;
}

/** Of an outcome, what there is to tell. */
interface Known {
  readonly kind: 'placed' | 'refused';
  /** What else has come of it, or why it was refused. */
  readonly words: string | null;
}

const readAttempt = record<Attempt>({
  id: text,
  uid: optional(text),
  key: text,
  kind: text,
  wanted: anything,
  mayRepeat: optional(flag, false),
  endsSession: optional(flag, false),
  at: integer,
  hasLeft: optional(flag, true),
  isOpen: flag,
  outcome: optional(record<Known>({ kind: oneOf('placed', 'refused'), words: optional(text) })),
});

const PREFIX = 'onItsWay:';
const isAttempt = (key: string) => key.startsWith(PREFIX);

const REMEMBERED_MS = 5 * MINUTE;
/** Whoever hasn't signed in for so long looks at the records anyway. */
const LONGEST_MS = 30 * DAY;
/** A device that is slower than that holds up no change. */
export const PATIENCE_MS = 500;

/** An entry for each: tabs don't overwrite what the others have written down. */
const write = (attempt: Attempt) => secureStore().set(PREFIX + attempt.id, JSON.stringify(attempt));

export const forgetAttempt = ({ id }: Pick<Attempt, 'id'>) =>
  void secureStore().remove(PREFIX + id);

/** Earlier versions kept them among the settings. */
function takeOverOlder() {
  for (const key of kvStore().keys().filter(isAttempt)) {
    const entry = kvStore().get(key);
    if (entry === null || secureStore().get(key) !== null) continue;
    void secureStore()
      .set(key, entry)
      .then((isKept) => isKept && kvStore().remove(key));
  }
}

export function allAttempts(): Attempt[] {
  takeOverOlder();
  const found: Attempt[] = [];
  for (const key of secureStore().keys().filter(isAttempt)) {
    try {
      found.push(readAttempt(JSON.parse(secureStore().get(key) ?? '')));
    } catch (error) {
      log.warning(`stored change ignored: ${errorText(error)}`);
      void secureStore().remove(key);
    }
  }
  return found;
}

/** Whether its user is there to read what came of it. */
export function isForUser({ uid, endsSession, outcome }: Attempt, reader: string | null): boolean {
  return uid === reader || (endsSession && reader === null && outcome?.kind === 'placed');
}

/** Other tabs write too; a shell has none. */
async function readOtherTabs(patience: number) {
  if (isNativeShell()) return;
  const read = withinTime(secureStore().reload(isAttempt), patience);
  await read.catch((error) => log.warning(`changes of other tabs not read: ${errorText(error)}`));
}

/** Those of which this user has yet to read what came of them, the oldest first. */
export async function openAttempts(uid: string | null, patience = 10 * SECOND): Promise<Attempt[]> {
  await readOtherTabs(patience);
  return allAttempts()
    .filter((one) => one.isOpen && isForUser(one, uid))
    .sort((one, other) => one.at - other.at);
}

/** Answers later whether another tab has sent something under this key since, whatever came of it. */
export function watchOtherTabs(uid: string | null, key: string): () => Promise<boolean> {
  const sent = () =>
    allAttempts().filter((one) => one.uid === uid && one.key === key && one.hasLeft);
  const known = new Set(sent().map(({ id }) => id));
  return async () => {
    await readOtherTabs(PATIENCE_MS);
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
  await withinTime(write(attempt), PATIENCE_MS).catch((error) =>
    log.warning(`change not written down in time: ${errorText(error)}`),
  );
  return attempt;
}

/** Written down until it has been read. What nobody knows is looked for again. */
export function keepOutcome(attempt: Attempt, outcome: Outcome): Attempt {
  const known = knownOf(outcome);
  if (!known) return attempt;
  const answered = { ...attempt, outcome: known };
  void write(answered);
  return answered;
}

function knownOf(outcome: Outcome): Known | null {
  if (outcome.kind === 'placed') return { kind: 'placed', words: outcome.instead ?? null };
  if (outcome.kind === 'refused') return { kind: 'refused', words: outcome.message };
  return null;
}

export function keptOutcome({ outcome }: Attempt): Outcome | null {
  if (!outcome) return null;
  const { kind, words } = outcome;
  return kind === 'refused'
    ? { kind, code: '', message: words ?? '' }
    : { kind, data: null, ...(words !== null && { instead: words }) };
}

/** Its user has read what came of it. For a while it still tells others like it apart. */
export function closeAttempt(attempt: Attempt) {
  if (!attempt.hasLeft || attempt.outcome?.kind === 'refused') return forgetAttempt(attempt);
  void write({ ...attempt, isOpen: false });
  setTimeout(() => forgetAttempt(attempt), REMEMBERED_MS);
}

/** What a page that was closed had no time to forget: it names sums and addresses. */
export function forgetOldAttempts() {
  for (const one of allAttempts()) {
    if (serverNowMs() - one.at > (one.isOpen ? LONGEST_MS : REMEMBERED_MS)) forgetAttempt(one);
  }
}
