import { clear, del, entries, set, type UseStore } from 'idb-keyval';
import { DAY } from '@/lib/dates';
import type { Reader } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { errorText, log } from '../log';
import { inStore, keptDatabase } from './openDatabase';

/**
 * What the exchange has answered before: for the first moment of the next start, and for times when
 * it can't be reached. Everything here can be asked for again, so it may go whenever it must.
 */
const answers = new Map<string, () => unknown>();

interface Kept {
  /** As a text it takes the database far less time. */
  readonly json: string;
  readonly keptAt: number;
}

const LONGEST_MS = 30 * DAY;
/** Some browsers' database doesn't answer at all. */
const PATIENCE_MS = 1_000;

const KEPT = 'keyval';
const database = keptDatabase('keyval-store', [KEPT]);
const store: UseStore = async (mode, use) => inStore(await database(), KEPT, mode, use);

/** Node.js has no database. */
const hasDatabase = () => typeof indexedDB !== 'undefined';

async function load() {
  if (!hasDatabase()) return;
  for (const [key, kept] of await entries<string, Partial<Kept>>(store)) {
    const isUsable = kept.json !== undefined && Date.now() - (kept.keptAt ?? 0) < LONGEST_MS;
    if (!isUsable) void del(key, store);
    else if (!answers.has(key)) answers.set(key, () => JSON.parse(kept.json ?? ''));
  }
}

let opened: Promise<void> | null = null;

/** Start-up waits for it, so that the first screen has something to show; but not for long. */
export function openKeptAnswers(): Promise<void> {
  opened ??= withinTime(load(), PATIENCE_MS).catch((error) =>
    log.warning(`kept answers not read: ${errorText(error)}`),
  );
  return opened;
}

/** `read` says what it accepts; a broken or outdated answer counts as none. */
export function keptAnswer<T>(key: string, read: Reader<T>): T | null {
  const answer = answers.get(key);
  if (!answer) return null;
  try {
    return read(answer());
  } catch (error) {
    log.warning(`kept answer ignored: ${key} ${errorText(error)}`);
    return null;
  }
}

/** Safari tells no idle times. */
const whenIdle = () =>
  new Promise<unknown>((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));

/** Holds at once; the device is given it when the screen has nothing to do. */
export async function keepAnswer(key: string, answer: unknown): Promise<void> {
  answers.set(key, () => answer);
  if (!hasDatabase()) return;
  await whenIdle();
  // Deleted since, for example because the user has removed the account.
  if (!answers.has(key)) return;
  const kept: Kept = { json: JSON.stringify(answer), keptAt: Date.now() };
  const write = () => set(key, kept, store);
  try {
    // When room is short, older answers make way.
    await write().catch(() => clear(store).then(write));
  } catch (error) {
    log.warning(`answer not kept: ${key} ${errorText(error)}`);
  }
}

/** What was answered to one user has a key that ends like this. */
export const answerOfUser = (key: string, uid: string) => `${key}_of_${uid}`;

/** For a user who leaves the phone. */
export function forgetAnswersOf(uid: string) {
  for (const key of answers.keys()) {
    if (!key.endsWith(answerOfUser('', uid))) continue;
    answers.delete(key);
    if (hasDatabase()) void del(key, store).catch(() => {});
  }
}

/** A page has failed, perhaps over one of them: the next start asks the exchange first. */
export async function forgetKeptAnswers(): Promise<void> {
  answers.clear();
  if (hasDatabase()) await clear(store).catch(() => {});
}
