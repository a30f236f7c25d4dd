import { useSyncExternalStore } from 'react';
import type { LiveStore } from './LiveStore';

/**
 * The latest value of one key, at most one new one per animation frame. With `select` the view is
 * drawn again only when what it picks has changed: it picks a plain value, not a new object.
 */
export function useLiveValue<T>(store: LiveStore<T>, key: string): T | undefined;
export function useLiveValue<T, S>(
  store: LiveStore<T>,
  key: string,
  select: (value: T | undefined) => S,
): S;
export function useLiveValue<T>(
  store: LiveStore<T>,
  key: string,
  select: (value: T | undefined) => unknown = (value) => value,
) {
  return useSyncExternalStore(
    (listener) => store.subscribe(key, listener),
    () => select(store.get(key)),
  );
}
