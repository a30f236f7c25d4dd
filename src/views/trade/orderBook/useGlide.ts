import { useLayoutEffect, useRef } from 'react';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

/** Few pictures are enough: a book is hardly ever at rest. */
const GLIDE = { duration: 500, easing: 'steps(5)' };

/**
 * Brings a bar to its new place; all that begin together are drawn together. A transition would tell
 * the whole page three times how it gets on, and a book has twenty-five a second.
 */
export function useGlide(transform: string) {
  const bar = useRef<HTMLSpanElement>(null);
  const last = useRef(transform);
  useLayoutEffect(() => {
    const way = [last.current, transform];
    last.current = transform;
    if (way[0] === transform || prefersReducedMotion()) return;
    const glide = bar.current?.animate({ transform: way }, GLIDE);
    return () => glide?.cancel();
  }, [transform]);
  return bar;
}
