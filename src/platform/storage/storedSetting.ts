import { useSyncExternalStore } from 'react';
import type { Reader } from '@/lib/read';
import { describeError, log } from '../log';
import {
  keyOfUser,
  kvStore,
  type Owner,
  readStored,
  watchStored,
  writeStored,
} from './storedEntries';

/** Setting that is stored on this device. Can be used outside React, too. */
export interface StoredSetting<T> {
  get(): T;
  /**
   * Returns the choice of any user of this phone, for example whether to hide their balance in the
   * list of accounts.
   */
  getOf(uid: string): T;
  /**
   * Takes effect immediately. Returns false if the device refuses to save the value, which is then
   * lost when the app is closed.
   */
  set(value: T): boolean;
  subscribe(onChange: () => void): () => void;
}

/**
 * Defines a setting that is stored on this device. Strings are stored as they are, all other values
 * as JSON. If `read` rejects the stored value, `defaultValue` applies. With `of: 'user'` each user
 * has their own value, with `of: 'phone'` all users of the device share it.
 *
 *     storedSetting('kSpotOrderLayoutType', oneOf('left', 'right'), 'right', { of: 'user' })
 */
export function storedSetting<T>(
  key: string,
  read: Reader<T>,
  defaultValue: T,
  { of }: { readonly of: Owner },
): StoredSetting<T> {
  const isText = typeof defaultValue === 'string';
  let cached: { readonly text: string | null; readonly value: T } = {
    text: null,
    value: defaultValue,
  };

  function parse(text: string | null): T {
    if (text === null) return defaultValue;
    try {
      return read(isText ? text : JSON.parse(text));
    } catch (error) {
      log.warning(`Reading a stored setting failed: ${key} ${describeError(error)}`);
      return defaultValue;
    }
  }

  return {
    get() {
      const text = readStored(key, of);
      if (text !== cached.text) cached = { text, value: parse(text) };
      return cached.value;
    },
    getOf: (uid) => parse(kvStore().get(keyOfUser(key, uid))),
    set: (value) => writeStored(key, isText ? String(value) : JSON.stringify(value), of),
    subscribe: (onChange) => watchStored(key, onChange),
  };
}

/**
 * Returns the current choice, and re-renders the component when it changes: `const layout =
 * useStoredSetting(orderLayout)`.
 */
export const useStoredSetting = <T>(setting: StoredSetting<T>): T =>
  useSyncExternalStore(setting.subscribe, setting.get);
