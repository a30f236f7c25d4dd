import { get, set } from 'idb-keyval';
import { errorText, log } from '../log';

/** Node.js has no database. */
const inMemory = new Map<string, unknown>();
const hasDatabase = () => typeof indexedDB !== 'undefined';

/**
 * For copies of what the exchange has sent that are too large for the key-value store: writing them
 * there would hold up the screen. `read` says what it accepts; a broken or outdated copy counts as none.
 */
export async function readLargeCopy<T>(key: string, read: (value: unknown) => T): Promise<T | null> {
  try {
    const copy = hasDatabase() ? await get(key) : inMemory.get(key);
    return copy === undefined ? null : read(copy);
  } catch (error) {
    log.warning(`stored copy ignored: ${key} ${errorText(error)}`);
    return null;
  }
}

/** A copy that the device refuses is fetched again at the next start. */
export async function writeLargeCopy(key: string, value: unknown): Promise<void> {
  try {
    if (hasDatabase()) await set(key, value);
    else inMemory.set(key, value);
  } catch (error) {
    log.warning(`copy not stored: ${key} ${errorText(error)}`);
  }
}
