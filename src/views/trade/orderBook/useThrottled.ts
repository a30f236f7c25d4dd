import { useLayoutEffect, useRef, useState } from 'react';

/**
 * Returns the latest value, but changes it at most every `interval` milliseconds. For figures that
 * would flicker otherwise.
 */
export function useThrottled<T>(value: T, interval: number): T {
  const [throttled, setThrottled] = useState(value);
  const changedAt = useRef(0);
  // A layout effect, so that an immediate change is painted in the same frame as everything else.
  useLayoutEffect(() => {
    if (Object.is(value, throttled)) return;
    const update = () => {
      changedAt.current = Date.now();
      setThrottled(value);
    };
    const remaining = changedAt.current + interval - Date.now();
    if (remaining <= 0) return update();
    const timer = setTimeout(update, remaining);
    return () => clearTimeout(timer);
  }, [value, throttled, interval]);
  return throttled;
}
