import { type RefObject, useLayoutEffect, useRef } from 'react';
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
  const last = useRef<{ items: unknown; isScrolling: boolean }>(null);
  useLayoutEffect(() => {
    const before = last.current;
    if (before?.items === items && before?.isScrolling === isScrolling) return;
    last.current = { items, isScrolling };
    onMeasure(topInScroller(list.current));
  });
}
