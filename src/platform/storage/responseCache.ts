import { clear, del, entries, set, type UseStore } from 'idb-keyval';
import { DAY } from '@/lib/dates';
import type { Reader } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { describeError, log } from '../log';
import { lazyDatabase, runTransaction } from './openDatabase';

/**
 * Cached responses of the exchange: for the first moment after the next start, and for times when
 * the exchange can't be reached. They can all be requested again, so they may be deleted at any
 * time.
 */
const answers = new Map<string, () => unknown>();

interface Kept {
  /** Stored as text, which takes the database far less time than an object. */
  readonly json: string;
  readonly keptAt: number;
}

const LONGEST_MS = 30 * DAY;
/** Timeout for reading the cache. In some browsers the database never responds. */
const PATIENCE_MS = 1_000;

const KEPT = 'keyval';
const database = lazyDatabase('keyval-store', [KEPT]);
const store: UseStore = async (mode, use) => runTransaction(await database(), KEPT, mode, use);

/** Node.js has no `indexedDB`. */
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

/**
 * Loads the cached responses. Start-up waits for this, up to the timeout, so that the first page
 * has something to display.
 */
export function loadCachedResponses(): Promise<void> {
  opened ??= withTimeout(load(), PATIENCE_MS).catch((error) =>
    log.warning(`Loading the cached responses failed: ${describeError(error)}`),
  );
  return opened;
}

/**
 * Returns a cached response, or null if there is none or if `read` rejects it as broken or
 * outdated.
 */
export function cachedResponse<T>(key: string, read: Reader<T>): T | null {
  const answer = answers.get(key);
  if (!answer) return null;
  try {
    return read(answer());
  } catch (error) {
    log.warning(`Reading a cached response failed: ${key} ${describeError(error)}`);
    return null;
  }
}

/** Safari has no `requestIdleCallback`. */
const whenIdle = () =>
  new Promise<unknown>((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));

/** Takes effect immediately. The response is written to the device when the browser is idle. */
export async function cacheResponse(key: string, answer: unknown): Promise<void> {
  answers.set(key, () => answer);
  if (!hasDatabase()) return;
  await whenIdle();
  // Deleted since, for example because the user has removed the account.
  if (!answers.has(key)) return;
  const kept: Kept = { json: JSON.stringify(answer), keptAt: Date.now() };
  const write = () => set(key, kept, store);
  try {
    // If the storage is full, delete all older responses and try again.
    await write().catch(() => clear(store).then(write));
  } catch (error) {
    log.warning(`Caching a response failed: ${key} ${describeError(error)}`);
  }
}

/** Returns the cache key of a response that belongs to one user. */
export const userResponseKey = (key: string, uid: string) => `${key}_of_${uid}`;

/** Called when an account is removed from the device. */
export function deleteUserResponses(uid: string) {
  for (const key of answers.keys()) {
    if (!key.endsWith(userResponseKey('', uid))) continue;
    answers.delete(key);
    if (hasDatabase()) void del(key, store).catch(() => {});
  }
}

/**
 * Called after a page has crashed, perhaps because of a cached response: the next start requests
 * everything from the exchange.
 */
export async function clearCachedResponses(): Promise<void> {
  answers.clear();
  if (hasDatabase()) await clear(store).catch(() => {});
}
