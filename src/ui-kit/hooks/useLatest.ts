import { type RefObject, useLayoutEffect, useRef } from 'react';

/** What holds by then, for after an answer: it touches nothing that has been changed since. */
export function useLatest<T>(value: T): Readonly<RefObject<T>> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
