import { useSyncExternalStore } from 'react';
import type { Reader } from '@/lib/read';
import { errorText, log } from '../log';
import { keyOfUser, kvStore, type Owner, readStored, watchStored, writeStored } from './stored';

/** What the user has chosen on this device, for code outside React too. */
export interface StoredChoice<T> {
  get(): T;
  /** What another user of this phone has chosen, for what is shown of them. */
  getOf(uid: string): T;
  /** Holds at once and for this run; false when the device refuses to keep it for the next. */
  set(value: T): boolean;
  subscribe(onChange: () => void): () => void;
}

/**
 * `const layout = storedChoice('kSpotOrderLayoutType', oneOf('left', 'right'), 'right', { of: 'user' })`
 * A text is kept as it is, everything else as JSON. What `read` refuses counts as not chosen. What
 * one user chose `of: 'user'` is not seen by the next; what is `of: 'phone'` holds for all of them.
 */
export function storedChoice<T>(
  key: string,
  read: Reader<T>,
  usual: T,
  { of }: { readonly of: Owner },
): StoredChoice<T> {
  const isText = typeof usual === 'string';
  let known: { readonly text: string | null; readonly value: T } = { text: null, value: usual };

  function parse(text: string | null): T {
    if (text === null) return usual;
    try {
      return read(isText ? text : JSON.parse(text));
    } catch (error) {
      log.warning(`stored choice ignored: ${key} ${errorText(error)}`);
      return usual;
    }
  }

  return {
    get() {
      const text = readStored(key, of);
      if (text !== known.text) known = { text, value: parse(text) };
      return known.value;
    },
    getOf: (uid) => parse(kvStore().get(keyOfUser(key, uid))),
    set: (value) => writeStored(key, isText ? String(value) : JSON.stringify(value), of),
    subscribe: (onChange) => watchStored(key, onChange),
  };
}

/** The choice on screen: `const layout = useChoice(orderLayout)`. */
export const useChoice = <T>(choice: StoredChoice<T>): T =>
  useSyncExternalStore(choice.subscribe, choice.get);
