import { useEffect, useRef } from 'react';
import { openOverlays } from './openOverlays';
import { useBackHandler } from './useBackHandler';

let stack: readonly object[] = [];

/**
 * Every sheet, dialog and menu calls it: the back gesture closes the topmost one before it leaves
 * the page. What it returns answers whether this one is the topmost.
 */
export function useOverlay(open: boolean, onBack: () => void): () => boolean {
  const overlay = useRef({});
  useBackHandler(open, onBack);
  useEffect(() => {
    if (!open) return;
    const self = overlay.current;
    stack = [...stack, self];
    openOverlays.setState(stack.length, true);
    return () => {
      stack = stack.filter((other) => other !== self);
      openOverlays.setState(stack.length, true);
    };
  }, [open]);
  return () => stack.at(-1) === overlay.current;
}
