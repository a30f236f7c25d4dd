import { useEffect, useState } from 'react';

const PAUSE_MS = 500;

/** False while somebody is typing: what is written now has stood for a moment when it is true. */
export function useIsSettled(text: string): boolean {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(text), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);
  return settled === text;
}
