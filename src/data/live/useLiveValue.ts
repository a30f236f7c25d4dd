import { useSyncExternalStore } from 'react';
import type { LiveStore } from './LiveStore';

/**
 * Returns the latest value of a key, updated at most once per animation frame. With `select`, the
 * component re-renders only when the selected value changes. `select` must not create a new object:
 * React would re-render endlessly.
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
