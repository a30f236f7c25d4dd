import { errorText, log } from '../log';
import {
  browserBackend,
  type KeyValueBackend,
  KeyValueStore,
  memoryBackend,
} from './KeyValueStore';
import { scopedKeyFor } from './perUserKeys';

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

export const scopeKey = (key: string) => scopedKeyFor(key, scopeUid);

/** For the few choices that must hold in all tabs at once; the others are each tab's own until the next start. */
export function followOtherTabs(keys: readonly string[]) {
  for (const key of keys) {
    kvStore().follow(
      (changed) => changed === scopeKey(key),
      () => tellOfChange(key),
    );
  }
}

/** A value from before its key was per-user is taken over by each user who has none yet. */
export function readStored(key: string): string | null {
  const scoped = scopeKey(key);
  const own = kvStore().get(scoped);
  if (own !== null || scoped === key) return own;
  const shared = kvStore().get(key);
  if (shared !== null) kvStore().set(scoped, shared);
  return shared;
}

export function writeStored(key: string, value: string): boolean {
  const isKept = kvStore().set(scopeKey(key), value);
  tellOfChange(key);
  return isKept;
}

/** The plain entry goes too, or the next read would bring the old value back. */
export function removeStored(key: string): boolean {
  const scoped = kvStore().remove(scopeKey(key));
  const shared = kvStore().remove(key);
  tellOfChange(key);
  return scoped && shared;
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
