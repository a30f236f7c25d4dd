import type { Reader } from '@/lib/read';
import { describeError, log } from '../log';
import { isNativeShell } from '../shell';
import { secureStore } from '.';
import { withStorageTimeout } from './withStorageTimeout';

/**
 * Stores each item in an entry of its own, under a common prefix, so that tabs don't overwrite each
 * other's items. Items that can't be read any more are deleted.
 *
 *     const drafts = secureEntries('draft:', readDraft);
 *     void drafts.set('7', draft);
 */
export function secureEntries<T>(prefix: string, read: Reader<T>) {
  const hasPrefix = (key: string) => key.startsWith(prefix);
  const remove = (name: string) => secureStore().remove(prefix + name);

  function get(name: string): T | null {
    const entry = secureStore().get(prefix + name);
    if (entry === null) return null;
    try {
      return read(JSON.parse(entry));
    } catch (error) {
      log.warning(`Reading a stored entry failed: ${prefix} ${describeError(error)}`);
      void remove(name);
      return null;
    }
  }
  const names = () =>
    secureStore()
      .keys()
      .filter(hasPrefix)
      .map((key) => key.slice(prefix.length));

  return {
    get,
    names,
    all: (): T[] =>
      names()
        .map(get)
        .filter((item) => item !== null),
    /** Resolves when the item is saved, or when that takes too long. */
    async set(name: string, value: T): Promise<void> {
      const entry = JSON.stringify(value);
      if (secureStore().get(prefix + name) === entry) return;
      await withStorageTimeout(secureStore().set(prefix + name, entry)).catch((error) =>
        log.warning(`Storing an entry failed: ${prefix} ${describeError(error)}`),
      );
    },
    remove: (name: string) => void remove(name),
    /** Loads what other tabs have written. Does nothing in the native shell, which has no tabs. */
    async readOtherTabs(timeout?: number): Promise<void> {
      if (isNativeShell()) return;
      await withStorageTimeout(secureStore().reload(hasPrefix), timeout).catch((error) =>
        log.warning(`Loading the entries of other tabs failed: ${prefix} ${describeError(error)}`),
      );
    },
  };
}
