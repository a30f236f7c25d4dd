import { type Dispatch, type RefObject, type SetStateAction, useLayoutEffect } from 'react';
import { afterLayout } from '../frames/afterLayout';
import { findVerticalScroller } from '../scrolling/findVerticalScroller';

export interface ListPosition {
  readonly scroller: HTMLElement | null;
  /** Distance in pixels from the top of the scrolled content to the list. */
  readonly top: number;
}

function measurePosition(list: HTMLElement): ListPosition {
  const scroller = findVerticalScroller(list);
  if (!scroller) return { scroller, top: 0 };
  const distance = list.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
  return { scroller, top: Math.round(distance + scroller.scrollTop) };
}

/**
 * Calls `onPosition` with the position of the list in its scroll container. The content above the
 * list may grow at any time, so the position is measured again when the items change, and when
 * scrolling starts and ends.
 */
export function useListPosition(
  list: RefObject<HTMLElement | null>,
  items: unknown,
  isScrolling: boolean,
  onPosition: Dispatch<SetStateAction<ListPosition>>,
) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: measures again after these changes
  useLayoutEffect(() => {
    const element = list.current;
    if (!element) return;
    return afterLayout(element, () => {
      const next = measurePosition(element);
      onPosition((last) =>
        last.scroller === next.scroller && last.top === next.top ? last : next,
      );
    });
  }, [list, items, isScrolling, onPosition]);
}
