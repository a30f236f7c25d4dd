import { SECOND } from '@/lib/dates';
import { anything, flag, integer, optional, record, text } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { kvStore } from '@/platform/storage';
import type { LookUp, Seen } from './lookUp';

/**
 * A change that has left, or may have. It is written down before it leaves, and stays for a while
 * after: another one like it must not take its record for its own.
 */
export interface Attempt {
  readonly id: string;
  /** Whose it is; null for guests, who register or reset a password. */
  readonly uid: string | null;
  /** The one under which `sendOnce` lets a single change go at a time. */
  readonly key: string;
  readonly kind: string;
  readonly wanted: unknown;
  /** Exchange time at which it left, in milliseconds. */
  readonly at: number;
  /** Nobody has heard yet what came of it. */
  readonly isOpen: boolean;
}

const readAttempt = record({
  id: text,
  uid: optional(text),
  key: text,
  kind: text,
  wanted: anything,
  at: integer,
  isOpen: flag,
});

const PREFIX = 'onItsWay:';
const REMEMBERED_MS = 5 * 60_000;
/** By how much the clocks of the device and the exchange may differ. */
const CLOCK_DIFFERENCE_MS = 3000;
const PAUSE_MS = 3000;

/** An entry for each: tabs don't overwrite what the others have written down. */
const write = (attempt: Attempt) => kvStore().set(PREFIX + attempt.id, JSON.stringify(attempt));

export const forgetAttempt = ({ id }: Attempt) => kvStore().remove(PREFIX + id);

function allAttempts(): Attempt[] {
  const found: Attempt[] = [];
  for (const key of kvStore().keys()) {
    if (!key.startsWith(PREFIX)) continue;
    try {
      found.push(readAttempt(JSON.parse(kvStore().get(key) ?? '')));
    } catch (error) {
      log.warning(`stored change ignored: ${errorText(error)}`);
      kvStore().remove(key);
    }
  }
  return found;
}

/** Those of which this user has yet to hear, the oldest first. */
export const openAttempts = (uid: string | null): Attempt[] =>
  allAttempts()
    .filter((one) => one.isOpen && one.uid === uid)
    .sort((one, other) => one.at - other.at);

const isLike = (one: Attempt, other: Attempt) =>
  one.uid === other.uid &&
  one.kind === other.kind &&
  JSON.stringify(one.wanted) === JSON.stringify(other.wanted);

type NewAttempt = Omit<Attempt, 'at' | 'isOpen'>;

/** Called right before a change leaves. */
export function beginAttempt(fields: NewAttempt): Attempt {
  const attempt: Attempt = { ...fields, at: serverNowMs(), isOpen: true };
  write(attempt);
  return attempt;
}

/** The user knows what came of it, or that nobody does. For a while it still tells others like it apart. */
export function closeAttempt(attempt: Attempt) {
  write({ ...attempt, isOpen: false });
  setTimeout(() => forgetAttempt(attempt), REMEMBERED_MS);
}

/** What a page that was closed had no time to forget: it names sums and addresses. */
export function forgetOldAttempts() {
  for (const one of allAttempts()) {
    if (!one.isOpen && serverNowMs() - one.at > REMEMBERED_MS) forgetAttempt(one);
  }
}

async function look(attempt: Attempt, find: (since: number) => Promise<Seen>): Promise<Seen> {
  const rivals = allAttempts().filter((one) => isLike(one, attempt));
  const first = Math.min(attempt.at, ...rivals.map(({ at }) => at)) - CLOCK_DIFFERENCE_MS;
  const since = Math.floor(first / SECOND) * SECOND;
  const seen = await find(since);
  if (!Array.isArray(seen)) return seen;
  // Each of them has a record of its own: only when there is one for all, this one has arrived.
  return new Set(seen).size >= Math.max(1, rivals.length) && seen;
}

/** As long as nobody can look, at least that long is waited for a network. */
const BLIND_PATIENCE_MS = 10_000;

/**
 * Looks for the record of an attempt again and again, until it is there or nothing can come any more.
 * False says only that it wasn't found.
 */
export async function search(
  attempt: Attempt,
  { find, patience }: Pick<LookUp, 'find' | 'patience'>,
  ended: AbortSignal | undefined,
): Promise<Seen> {
  if (!find) return false;
  const begun = Date.now();
  for (;;) {
    const waited = Date.now() - begun;
    const seen = await look(attempt, find).catch((error) => {
      log.warning(`records not searched: ${errorText(error)}`);
      return null;
    });
    if (seen) return seen;
    const isLastLook = waited >= (seen === null ? Math.max(patience, BLIND_PATIENCE_MS) : patience);
    if (isLastLook || ended?.aborted) return false;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}
