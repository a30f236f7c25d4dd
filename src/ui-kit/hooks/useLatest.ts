import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * Returns a ref to the value of the latest render. Lets code that runs after a request see what the
 * user has changed in the meantime.
 */
export function useLatest<T>(value: T): Readonly<RefObject<T>> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
