import type { Reader } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { errorText, log } from '../log';
import { isNativeShell } from '../shell';
import { secureStore } from '.';

/** A device that is slower than that holds nothing up. */
const PATIENCE_MS = 500;

let hangs = false;

/** Whoever has waited in vain for the device doesn't wait for it again, until it has answered. */
export async function inStoreTime<T>(work: Promise<T>, patience = PATIENCE_MS): Promise<T> {
  let isOver = false;
  const end = () => {
    isOver = true;
    hangs = false;
  };
  work.then(end, end);
  try {
    return await withinTime(work, hangs ? 0 : patience);
  } finally {
    hangs = !isOver;
  }
}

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
    async readOtherTabs(patience = PATIENCE_MS): Promise<void> {
      if (isNativeShell()) return;
      await inStoreTime(secureStore().reload(isMeant), patience).catch((error) =>
        log.warning(`entries of other tabs not read: ${prefix} ${errorText(error)}`),
      );
    },
  };
}
