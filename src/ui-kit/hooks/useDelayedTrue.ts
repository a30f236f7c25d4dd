import { useEffect, useState } from 'react';

/** After this time, a user who waits for a response wants to know the reason. */
const DEFAULT_DELAY_MS = 4000;

/**
 * Returns true once `condition` has been true for `milliseconds`. Keeps messages from flashing up
 * during short delays.
 */
export function useDelayedTrue(condition: boolean, milliseconds = DEFAULT_DELAY_MS): boolean {
  const [hasLasted, setHasLasted] = useState(false);
  useEffect(() => {
    if (!condition) return setHasLasted(false);
    const timer = setTimeout(() => setHasLasted(true), milliseconds);
    return () => clearTimeout(timer);
  }, [condition, milliseconds]);
  return condition && hasLasted;
}
