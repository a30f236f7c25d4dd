import { useEffect, useState } from 'react';

const PAUSE_MS = 700;

/**
 * A half-typed address is no mistake yet: the message waits for a pause in the typing, and goes at
 * once when there is nothing to complain about. `text` is what it is about.
 */
export function useCalmError(error: string, text: string): string {
  const [settled, setSettled] = useState('');
  useEffect(() => {
    const timer = setTimeout(() => setSettled(text), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);
  return text === settled ? error : '';
}
