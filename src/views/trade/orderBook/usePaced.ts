import { useLayoutEffect, useRef, useState } from 'react';

/** The latest value, but a new one after `pause` milliseconds at the soonest: for figures that would flicker. */
export function usePaced<T>(value: T, pause: number): T {
  const [shown, setShown] = useState(value);
  const changedAt = useRef(0);
  // What may change at once does so in the same picture as all else: a later one would cost a frame.
  useLayoutEffect(() => {
    if (Object.is(value, shown)) return;
    const show = () => {
      changedAt.current = Date.now();
      setShown(value);
    };
    const rest = changedAt.current + pause - Date.now();
    if (rest <= 0) return show();
    const timer = setTimeout(show, rest);
    return () => clearTimeout(timer);
  }, [value, shown, pause]);
  return shown;
}
