import { type RefObject, useLayoutEffect, useState } from 'react';
import { verticalScroller } from '../scrolling/verticalScroller';

/** How far below the start of what scrolls it an element lies: other content may stand above it, and grow. */
export function useTopInScroller(element: RefObject<HTMLElement | null>): number {
  const [top, setTop] = useState(0);
  useLayoutEffect(() => {
    const scroller = verticalScroller(element.current);
    if (!element.current || !scroller) return;
    const distance =
      element.current.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
    setTop(Math.round(distance + scroller.scrollTop));
  });
  return top;
}
