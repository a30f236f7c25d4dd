import { type RefObject, useLayoutEffect } from 'react';

const GLIDE_MS = 300;

/** For a moment after a change of the items their rows move by a transition instead of at once. */
export function useGlide(list: RefObject<HTMLElement | null>, items: unknown, isWanted: boolean) {
  useLayoutEffect(() => {
    const element = list.current;
    if (!element || !items || !isWanted) return;
    element.dataset.gliding = '';
    const end = setTimeout(() => delete element.dataset.gliding, GLIDE_MS);
    return () => clearTimeout(end);
  }, [list, items, isWanted]);
}
