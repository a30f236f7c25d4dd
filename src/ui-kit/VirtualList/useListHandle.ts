import type { Virtualizer } from '@tanstack/react-virtual';
import { type Ref, useEffect, useImperativeHandle, useRef } from 'react';

export interface ListHandle {
  scrollToItem: (index: number, behavior?: 'instant' | 'smooth') => void;
}

/**
 * Provides the `ListHandle`. If `scrollToItem` is called before the scroll container is known, the
 * list scrolls as soon as it is.
 */
export function useListHandle(
  ref: Ref<ListHandle> | undefined,
  scroller: HTMLElement | null,
  virtualizer: Virtualizer<HTMLElement, HTMLElement>,
) {
  const goal = useRef<number>(null);
  useImperativeHandle(ref, () => ({
    scrollToItem: (index, behavior = 'instant') => {
      if (scroller) virtualizer.scrollToIndex(index, { align: 'start', behavior });
      else goal.current = index;
    },
  }));
  useEffect(() => {
    if (!scroller || goal.current === null) return;
    virtualizer.scrollToIndex(goal.current, { align: 'start' });
    goal.current = null;
  }, [scroller, virtualizer]);
}
