import { useEffect, useState } from 'react';

const PAUSE_MS = 500;

/** Returns false while the user is typing, and true once `text` hasn't changed for `PAUSE_MS`. */
export function useHasStoppedChanging(text: string): boolean {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(text), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);
  return settled === text;
}
