import { useEffect, useRef } from 'react';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Closes a sheet and tells the user when its order or position has ended elsewhere. Returns the
 * function with which the sheet closes itself after its own request: the user then sees the outcome
 * of that request instead. `closeEnded` replaces `close` if something else has to follow.
 */
export function useCloseWhenEnded(
  hasEnded: boolean,
  textKey: string,
  close: () => void,
  closeEnded = close,
): () => void {
  // The sheet is still rendered during its closing animation.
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
      showToast(l10nTranslate(textKey));
      closeEnded();
    });
    return () => clearTimeout(timer);
  }, [hasEnded, textKey, closeEnded]);
  return finish;
}
