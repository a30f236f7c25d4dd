import { useEffect, useState } from 'react';

/** After this time, a user who waits for a response wants to know the reason. */
const LONG_MS = 4000;

/**
 * Returns true once `isSo` has been true for `milliseconds`. Keeps messages from flashing up during
 * short delays.
 */
export function useDelayedTrue(isSo: boolean, milliseconds = LONG_MS): boolean {
  const [lasts, setLasts] = useState(false);
  useEffect(() => {
    if (!isSo) return setLasts(false);
    const timer = setTimeout(() => setLasts(true), milliseconds);
    return () => clearTimeout(timer);
  }, [isSo, milliseconds]);
  return isSo && lasts;
}
