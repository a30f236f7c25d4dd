import { get, set } from 'idb-keyval';
import { errorText, log } from '../log';

/** Node.js has no database. */
const inMemory = new Map<string, string>();
const hasDatabase = () => typeof indexedDB !== 'undefined';

/**
 * For copies of what the exchange has sent that are too large for the key-value store: writing them
 * there would hold up the screen. `read` says what it accepts; a broken or outdated copy counts as none.
 */
export async function readLargeCopy<T>(
  key: string,
  read: (value: unknown) => T,
): Promise<T | null> {
  try {
    const json = hasDatabase() ? await get<string>(key) : inMemory.get(key);
    return json === undefined ? null : read(JSON.parse(json));
  } catch (error) {
    log.warning(`stored copy ignored: ${key} ${errorText(error)}`);
    return null;
  }
}

/** Safari tells no idle times. */
const whenIdle = () =>
  new Promise<unknown>((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));

/** A copy that the device refuses is fetched again at the next start. */
export async function writeLargeCopy(key: string, value: unknown): Promise<void> {
  await whenIdle();
  try {
    // As a text it takes the database far less time.
    const json = JSON.stringify(value);
    if (hasDatabase()) await set(key, json);
    else inMemory.set(key, json);
  } catch (error) {
    log.warning(`copy not stored: ${key} ${errorText(error)}`);
  }
}
