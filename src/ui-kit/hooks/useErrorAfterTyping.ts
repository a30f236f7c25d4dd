import { useEffect, useState } from 'react';

const TYPING_PAUSE_MS = 700;

/**
 * Hides a field's error message while the user is typing, as a half-typed address isn't a mistake
 * yet. `text` is the value of the field.
 */
export function useErrorAfterTyping(error: string, text: string): string {
  const [settledText, setSettledText] = useState('');
  useEffect(() => {
    const timer = setTimeout(() => setSettledText(text), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);
  return text === settledText ? error : '';
}
