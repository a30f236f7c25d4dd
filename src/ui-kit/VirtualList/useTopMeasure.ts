import { type RefObject, useLayoutEffect } from 'react';
import { afterLayout } from '../frames/afterLayout';
import { verticalScroller } from '../scrolling/verticalScroller';

/** How far below the start of what scrolls it an element lies. */
function topInScroller(element: HTMLElement | null): number {
  const scroller = verticalScroller(element);
  if (!element || !scroller) return 0;
  const distance = element.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
  return Math.round(distance + scroller.scrollTop);
}

/**
 * What stands above a list may grow at any time. The list's place is measured after a change of its
 * items, and when scrolling begins and ends: in between that would hold it up.
 */
export function useTopMeasure(
  list: RefObject<HTMLElement | null>,
  items: unknown,
  isScrolling: boolean,
  onMeasure: (top: number) => void,
) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of them is when to measure
  useLayoutEffect(() => {
    if (list.current)
      return afterLayout(list.current, () => onMeasure(topInScroller(list.current)));
  }, [list, items, isScrolling, onMeasure]);
}
