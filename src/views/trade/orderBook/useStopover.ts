import { useEffect, useState } from 'react';

/**
 * Goes to a new value by way of the middle, where it stays for `pause` milliseconds. A transition of
 * what is measured in percent would have the page drawn anew sixty times a second.
 */
export function useStopover(value: number, pause: number): number {
  const [reached, setReached] = useState(value);
  useEffect(() => {
    if (reached === value) return;
    const timer = setTimeout(setReached, pause, value);
    return () => clearTimeout(timer);
  }, [reached, value, pause]);
  return (reached + value) / 2;
}
