import { type Dispatch, type RefObject, type SetStateAction, useLayoutEffect } from 'react';
import { afterLayout } from '../frames/afterLayout';
import { verticalScroller } from '../scrolling/verticalScroller';

export interface Place {
  readonly scroller: HTMLElement | null;
  /** How far below the start of what scrolls it the list begins. */
  readonly top: number;
}

function placeOf(list: HTMLElement): Place {
  const scroller = verticalScroller(list);
  if (!scroller) return { scroller, top: 0 };
  const distance = list.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
  return { scroller, top: Math.round(distance + scroller.scrollTop) };
}

/**
 * Tells where a list lies once it is laid out. What stands above it may grow at any time: its place
 * is looked up again after a change of its items, and when scrolling begins and ends.
 */
export function usePlace(
  list: RefObject<HTMLElement | null>,
  items: unknown,
  isScrolling: boolean,
  onPlace: Dispatch<SetStateAction<Place>>,
) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: their change is when to look
  useLayoutEffect(() => {
    const element = list.current;
    if (!element) return;
    return afterLayout(element, () => {
      const next = placeOf(element);
      onPlace((last) => (last.scroller === next.scroller && last.top === next.top ? last : next));
    });
  }, [list, items, isScrolling, onPlace]);
}
