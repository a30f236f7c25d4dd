import { useEffect, useState } from 'react';

const TYPING_PAUSE_MS = 500;

/**
 * Returns false while `text` keeps changing, for example because the user is typing, and true once
 * it hasn't changed for `TYPING_PAUSE_MS`.
 */
export function useHasStoppedChanging(text: string): boolean {
  const [settledText, setSettledText] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => setSettledText(text), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);
  return settledText === text;
}
