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
  const pendingIndex = useRef<number>(null);
  useImperativeHandle(ref, () => ({
    scrollToItem: (index, behavior = 'instant') => {
      if (scroller) virtualizer.scrollToIndex(index, { align: 'start', behavior });
      else pendingIndex.current = index;
    },
  }));
  useEffect(() => {
    if (!scroller || pendingIndex.current === null) return;
    virtualizer.scrollToIndex(pendingIndex.current, { align: 'start' });
    pendingIndex.current = null;
  }, [scroller, virtualizer]);
}
