import { describeError, log } from '../log';
import {
  browserBackend,
  type KeyValueBackend,
  KeyValueStore,
  memoryBackend,
} from './KeyValueStore';

/** `phone`: all users of the device share the entry. `user`: each user has their own. */
export type Owner = 'phone' | 'user';

let store: KeyValueStore | null = null;
let currentUid: string | null = null;
const watchers = new Map<string, Set<() => void>>();

/** Opens the device's storage. Start-up waits for it before anything reads a stored value. */
export async function initKvStore(backend: KeyValueBackend = browserBackend): Promise<void> {
  if (store) return;
  try {
    store = await KeyValueStore.open(backend);
  } catch (error) {
    log.error(
      `Opening the storage failed, so all changes are lost when the app closes: ${describeError(error)}`,
    );
    store = await KeyValueStore.open(memoryBackend());
  }
}

export function kvStore(): KeyValueStore {
  if (!store) throw new Error('The key-value store was read before start-up had opened it');
  return store;
}

/** For tests: replaces the store with a new one in memory. */
export async function resetKvStore(initial: Record<string, string> = {}) {
  currentUid = null;
  store = await KeyValueStore.open(memoryBackend(initial));
}

/** Sets the user whose entries are read and written. Called by the session. */
export function setStorageUser(uid: string | null) {
  currentUid = uid || null;
  for (const key of watchers.keys()) notifyWatchers(key);
}

/**
 * Calls `onChange` when the entry changes, and when the user changes. Returns the function that
 * removes the listener.
 */
export function watchStored(key: string, onChange: () => void): () => void {
  const listeners = watchers.get(key) ?? new Set();
  watchers.set(key, listeners.add(onChange));
  return () => void listeners.delete(onChange);
}

function notifyWatchers(key: string) {
  for (const onChange of [...(watchers.get(key) ?? [])]) onChange();
}

/** Returns the key of a user's own entry. Without a user this is the plain key. */
export const keyOfUser = (key: string, uid: string | null) => (uid ? `${key}__u_${uid}` : key);

const keyOf = (key: string, owner: Owner) => (owner === 'user' ? keyOfUser(key, currentUid) : key);

/**
 * Applies changes from other tabs immediately, for entries of the user that must be the same in all
 * tabs. Other entries stay as they are in each tab until it is reloaded.
 */
export function syncEntriesAcrossTabs(keys: readonly string[]) {
  for (const key of keys) {
    kvStore().applyChangesOfOtherTabs(
      (changed) => changed === keyOf(key, 'user'),
      () => notifyWatchers(key),
    );
  }
}

/**
 * Returns an entry, or null if there is none. With the owner `user`, an entry that was saved before
 * the sign-in, or before each user had their own, moves to the first user who has none yet. The old
 * entry is removed, so that the next user doesn't get it.
 */
export function readStored(key: string, owner: Owner = 'phone'): string | null {
  const storageKey = keyOf(key, owner);
  const ownValue = kvStore().get(storageKey);
  if (ownValue !== null || storageKey === key) return ownValue;
  const sharedValue = kvStore().get(key);
  if (sharedValue !== null && kvStore().set(storageKey, sharedValue)) kvStore().remove(key);
  return sharedValue;
}

export function writeStored(key: string, value: string, owner: Owner = 'phone'): boolean {
  const isSaved = kvStore().set(keyOf(key, owner), value);
  notifyWatchers(key);
  return isSaved;
}

export function removeStored(key: string): boolean {
  const isRemoved = kvStore().remove(key);
  notifyWatchers(key);
  return isRemoved;
}

export function readStoredFlag(key: string, fallback = false): boolean {
  const text = readStored(key);
  return text === 'true' ? true : text === 'false' ? false : fallback;
}

export const writeStoredFlag = (key: string, value: boolean) => writeStored(key, String(value));

export function readIntSetting(key: string, fallback: number): number {
  const text = readStored(key);
  return text !== null && /^-?\d+$/.test(text) ? Number(text) : fallback;
}

export const writeIntSetting = (key: string, value: number) => writeStored(key, String(value));

/** Returns the fallback if there is no entry, or if `read` rejects it as broken or outdated. */
export function readStoredJson<T>(key: string, read: (value: unknown) => T, fallback: T): T {
  const text = readStored(key);
  if (text === null) return fallback;
  try {
    return read(JSON.parse(text));
  } catch (error) {
    log.warning(`Reading a stored value failed: ${key} ${describeError(error)}`);
    return fallback;
  }
}

export const writeStoredJson = (key: string, value: unknown) =>
  writeStored(key, JSON.stringify(value));
