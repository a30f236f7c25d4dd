import { errorText, log } from '../log';
import {
  browserBackend,
  type KeyValueBackend,
  KeyValueStore,
  memoryBackend,
} from './KeyValueStore';

/** Entries of the phone are the same for all; each user has their own of the others. */
export type Owner = 'phone' | 'user';

let store: KeyValueStore | null = null;
let scopeUid: string | null = null;
const watchers = new Map<string, Set<() => void>>();

/** Opens the device's store; start-up waits for it before anything reads a stored value. */
export async function initKvStore(backend: KeyValueBackend = browserBackend): Promise<void> {
  if (store) return;
  try {
    store = await KeyValueStore.open(backend);
  } catch (error) {
    log.error(`storage unavailable, nothing outlives this run: ${errorText(error)}`);
    store = await KeyValueStore.open(memoryBackend());
  }
}

export function kvStore(): KeyValueStore {
  if (!store) throw new Error('The key-value store is read before start-up has opened it');
  return store;
}

/** For tests: a fresh store in memory. */
export async function resetKvStore(initial: Record<string, string> = {}) {
  scopeUid = null;
  store = await KeyValueStore.open(memoryBackend(initial));
}

/** The user whose entries are read and written; the session sets it. */
export function setScopeUid(uid: string | null) {
  scopeUid = uid || null;
  for (const key of watchers.keys()) tellOfChange(key);
}

/** Hears of every change of the entry, and of every change of user. */
export function watchStored(key: string, onChange: () => void): () => void {
  const watching = watchers.get(key) ?? new Set();
  watchers.set(key, watching.add(onChange));
  return () => void watching.delete(onChange);
}

function tellOfChange(key: string) {
  for (const onChange of [...(watchers.get(key) ?? [])]) onChange();
}

/** Where a user's own entry is kept; nobody's is the plain one. */
export const keyOfUser = (key: string, uid: string | null) => (uid ? `${key}__u_${uid}` : key);

const keyOf = (key: string, owner: Owner) => (owner === 'user' ? keyOfUser(key, scopeUid) : key);

/** For the user's choices that must hold in all tabs at once; the others are each tab's own until the next start. */
export function followOtherTabs(keys: readonly string[]) {
  for (const key of keys) {
    kvStore().follow(
      (changed) => changed === keyOf(key, 'user'),
      () => tellOfChange(key),
    );
  }
}

/**
 * What was chosen before signing in, or before the entry was a user's, goes to the first user who
 * has none of their own. It goes as a whole: the next one must not find it.
 */
export function readStored(key: string, owner: Owner = 'phone'): string | null {
  const place = keyOf(key, owner);
  const kept = kvStore().get(place);
  if (kept !== null || place === key) return kept;
  const left = kvStore().get(key);
  if (left !== null && kvStore().set(place, left)) kvStore().remove(key);
  return left;
}

export function writeStored(key: string, value: string, owner: Owner = 'phone'): boolean {
  const isKept = kvStore().set(keyOf(key, owner), value);
  tellOfChange(key);
  return isKept;
}

export function removeStored(key: string): boolean {
  const isGone = kvStore().remove(key);
  tellOfChange(key);
  return isGone;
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

/** `read` says what it accepts; a broken or outdated entry counts as none. */
export function readStoredJson<T>(key: string, read: (value: unknown) => T, fallback: T): T {
  const text = readStored(key);
  if (text === null) return fallback;
  try {
    return read(JSON.parse(text));
  } catch (error) {
    log.warning(`stored value ignored: ${key} ${errorText(error)}`);
    return fallback;
  }
}

export const writeStoredJson = (key: string, value: unknown) =>
  writeStored(key, JSON.stringify(value));
