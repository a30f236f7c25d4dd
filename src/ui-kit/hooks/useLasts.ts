import { useEffect, useState } from 'react';

/** By then somebody who waits for an answer wants to know why. */
const LONG_MS = 4000;

/** True once something has been so for a while: what passes quickly needs no word. */
export function useLasts(isSo: boolean, milliseconds = LONG_MS): boolean {
  const [lasts, setLasts] = useState(false);
  useEffect(() => {
    if (!isSo) return setLasts(false);
    const timer = setTimeout(() => setLasts(true), milliseconds);
    return () => clearTimeout(timer);
  }, [isSo, milliseconds]);
  return isSo && lasts;
}
