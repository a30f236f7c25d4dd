import { useEffect, useRef } from 'react';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Closes a sheet when what it is about has ended, and says so. Answers how the sheet closes itself:
 * who has just ended it there hears of that instead. `closeEnded` is for who goes on from there.
 */
export function useEnding(
  hasEnded: boolean,
  text: string,
  close: () => void,
  closeEnded = close,
): () => void {
  // The sheet is still drawn while it leaves.
  const isDone = useRef(false);
  const finish = () => {
    isDone.current = true;
    close();
  };
  useEffect(() => {
    if (!hasEnded) return;
    const timer = setTimeout(() => {
      if (isDone.current) return;
      isDone.current = true;
      showToast(l10nTranslate(text));
      closeEnded();
    });
    return () => clearTimeout(timer);
  }, [hasEnded, text, closeEnded]);
  return finish;
}
