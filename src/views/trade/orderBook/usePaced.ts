import { useEffect, useRef, useState } from 'react';

/** The latest value, but a new one after `pause` milliseconds at the soonest: for figures that would flicker. */
export function usePaced<T>(value: T, pause: number): T {
  const [shown, setShown] = useState(value);
  const changedAt = useRef(0);
  useEffect(() => {
    if (Object.is(value, shown)) return;
    const rest = Math.max(0, changedAt.current + pause - Date.now());
    const timer = setTimeout(() => {
      changedAt.current = Date.now();
      setShown(value);
    }, rest);
    return () => clearTimeout(timer);
  }, [value, shown, pause]);
  return shown;
}
