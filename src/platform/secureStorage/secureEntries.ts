import type { Reader } from '@/lib/read';
import { errorText, log } from '../log';
import { isNativeShell } from '../shell';
import { secureStore } from '.';
import { inStoreTime } from './inStoreTime';

/**
 * Things that are kept each in an entry of its own, under names that begin alike: tabs don't write over
 * what the others have kept. What can't be read any more is forgotten.
 *
 *     const drafts = secureEntries('draft:', readDraft);
 *     void drafts.set('7', draft);
 */
export function secureEntries<T>(prefix: string, read: Reader<T>) {
  const isMeant = (key: string) => key.startsWith(prefix);
  const remove = (name: string) => secureStore().remove(prefix + name);

  function get(name: string): T | null {
    const entry = secureStore().get(prefix + name);
    if (entry === null) return null;
    try {
      return read(JSON.parse(entry));
    } catch (error) {
      log.warning(`stored entry ignored: ${prefix} ${errorText(error)}`);
      void remove(name);
      return null;
    }
  }
  const names = () =>
    secureStore()
      .keys()
      .filter(isMeant)
      .map((key) => key.slice(prefix.length));

  return {
    get,
    names,
    all: (): T[] =>
      names()
        .map(get)
        .filter((one) => one !== null),
    /** Ends when it is on the disk, or takes too long for that. */
    async set(name: string, value: T): Promise<void> {
      const entry = JSON.stringify(value);
      if (secureStore().get(prefix + name) === entry) return;
      await inStoreTime(secureStore().set(prefix + name, entry)).catch((error) =>
        log.warning(`not written down in time: ${prefix} ${errorText(error)}`),
      );
    },
    remove: (name: string) => void remove(name),
    /** Takes over what other tabs have written. A shell has none. */
    async readOtherTabs(patience?: number): Promise<void> {
      if (isNativeShell()) return;
      await inStoreTime(secureStore().reload(isMeant), patience).catch((error) =>
        log.warning(`entries of other tabs not read: ${prefix} ${errorText(error)}`),
      );
    },
  };
}
