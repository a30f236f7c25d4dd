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
const responses = new Map<string, () => unknown>();

interface StoredResponse {
  /** Stored as text, which takes the database far less time than an object. */
  readonly json: string;
  readonly keptAt: number;
}

const MAX_AGE_MS = 30 * DAY;
/** Timeout for reading the cache. In some browsers the database never responds. */
const TIMEOUT_MS = 1_000;

const STORE_NAME = 'keyval';
const database = lazyDatabase('keyval-store', [STORE_NAME]);
const store: UseStore = async (mode, use) =>
  runTransaction(await database(), STORE_NAME, mode, use);

/** Node.js has no `indexedDB`, and browsers that block all storage throw an error here. */
function hasDatabase(): boolean {
  try {
    return typeof indexedDB !== 'undefined';
  } catch {
    return false;
  }
}

async function load() {
  if (!hasDatabase()) return;
  for (const [key, stored] of await entries<string, Partial<StoredResponse>>(store)) {
    const isUsable = stored.json !== undefined && Date.now() - (stored.keptAt ?? 0) < MAX_AGE_MS;
    if (!isUsable) void del(key, store);
    else if (!responses.has(key)) responses.set(key, () => JSON.parse(stored.json ?? ''));
  }
}

let loading: Promise<void> | null = null;

/**
 * Loads the cached responses. Start-up waits for this, up to the timeout, so that the first page
 * has something to display.
 */
export function loadCachedResponses(): Promise<void> {
  loading ??= withTimeout(load(), TIMEOUT_MS).catch((error) =>
    log.warning(`Loading the cached responses failed: ${describeError(error)}`),
  );
  return loading;
}

/**
 * Returns a cached response, or null if there is none or if `read` rejects it as broken or
 * outdated.
 */
export function cachedResponse<T>(key: string, read: Reader<T>): T | null {
  const readResponse = responses.get(key);
  if (!readResponse) return null;
  try {
    return read(readResponse());
  } catch (error) {
    log.warning(`Reading a cached response failed: ${key} ${describeError(error)}`);
    return null;
  }
}

/** Safari has no `requestIdleCallback`. */
const whenIdle = () =>
  new Promise<unknown>((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));

/** Takes effect immediately. The response is written to the device when the browser is idle. */
export async function cacheResponse(key: string, response: unknown): Promise<void> {
  responses.set(key, () => response);
  if (!hasDatabase()) return;
  await whenIdle();
  // Deleted since, for example because the user has removed the account.
  if (!responses.has(key)) return;
  const stored: StoredResponse = { json: JSON.stringify(response), keptAt: Date.now() };
  const write = () => set(key, stored, store);
  try {
    // If the storage is full, delete all older responses and try again.
    await write().catch(() => clear(store).then(write));
  } catch (error) {
    log.warning(`Caching a response failed: ${key} ${describeError(error)}`);
  }
}

/** Returns the cache key of a response that belongs to one user. */
export const userResponseKey = (key: string, uid: string) => `${key}_of_${uid}`;

/**
 * Called when an account is removed from the device, and when the session of a removed one ends.
 */
export function deleteUserResponses(uid: string) {
  for (const key of responses.keys()) {
    if (!key.endsWith(userResponseKey('', uid))) continue;
    responses.delete(key);
    if (hasDatabase()) void del(key, store).catch(() => {});
  }
}

/**
 * Called after a page has crashed, perhaps because of a cached response: the next start requests
 * everything from the exchange.
 */
export async function clearCachedResponses(): Promise<void> {
  responses.clear();
  if (hasDatabase()) await clear(store).catch(() => {});
}
