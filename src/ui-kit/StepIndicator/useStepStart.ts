import { type RefObject, useLayoutEffect, useRef } from 'react';
import { coverLastTap } from '../overlays/coverLastTap';
import { verticalScroller } from '../scrolling/verticalScroller';

/**
 * For a page that shows one step after the other: each begins at its top, and a second tap on "next" is
 * not for the button that then lies there. What it answers belongs to an element of the steps.
 */
export function useStepStart(step: string | number): RefObject<HTMLDivElement | null> {
  const top = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whichever it is, it begins anew
  useLayoutEffect(() => {
    verticalScroller(top.current)?.scrollTo({ top: 0 });
    coverLastTap();
  }, [step]);
  return top;
}
