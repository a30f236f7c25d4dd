import { useLayoutEffect, useRef, useState } from 'react';

/**
 * Returns the latest value, but changes it at most every `pause` milliseconds. For figures that
 * would flicker otherwise.
 */
export function useThrottled<T>(value: T, pause: number): T {
  const [shown, setShown] = useState(value);
  const changedAt = useRef(0);
  // A layout effect, so that an immediate change is painted in the same frame as everything else.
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
