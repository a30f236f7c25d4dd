import { type RefObject, useLayoutEffect, useRef } from 'react';
import { blockDoubleTap } from '../overlays/blockDoubleTap';
import { findVerticalScroller } from '../scrolling/findVerticalScroller';

/**
 * For pages that show one step after the other. At each new step, scrolls to the top and ignores
 * the second half of a double tap on "Next", which would hit a button of the new step. Set the
 * returned ref on the element that contains the steps.
 */
export function useScrollToTopOnStep(step: string | number): RefObject<HTMLDivElement | null> {
  const top = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs at every new step
  useLayoutEffect(() => {
    findVerticalScroller(top.current)?.scrollTo({ top: 0 });
    blockDoubleTap();
  }, [step]);
  return top;
}
