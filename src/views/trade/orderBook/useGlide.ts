import { useLayoutEffect, useRef } from 'react';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

/** Few pictures are enough: a book is hardly ever at rest. */
const GLIDE = { duration: 500, easing: 'steps(5)' };

/**
 * Brings a bar to its new share of the width. A transition would tell the whole page three times how
 * it gets on, and a book has twenty-five a second.
 */
export function useGlide(share: number) {
  const bar = useRef<HTMLSpanElement>(null);
  const last = useRef(share);
  useLayoutEffect(() => {
    const way = [last.current, share];
    last.current = share;
    if (way[0] === share || prefersReducedMotion()) return;
    const transform = way.map((one) => `scaleX(${one})`);
    const glide = bar.current?.animate({ transform }, GLIDE);
    return () => glide?.cancel();
  }, [share]);
  return bar;
}
