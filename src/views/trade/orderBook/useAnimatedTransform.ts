import { useLayoutEffect, useRef } from 'react';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

/** Five frames per animation are enough, as an order book changes almost all the time. */
const ANIMATION = { duration: 500, easing: 'steps(5)' };

/**
 * Moves a bar to its new `transform`. Bars that start together are painted in the same frames.
 * Unlike a CSS transition, this fires no events: an order book starts 25 animations per second, and
 * each transition would send three events through the whole page.
 */
export function useAnimatedTransform(transform: string) {
  const bar = useRef<HTMLSpanElement>(null);
  const last = useRef(transform);
  useLayoutEffect(() => {
    const transforms = [last.current, transform];
    last.current = transform;
    if (transforms[0] === transform || prefersReducedMotion()) return;
    const animation = bar.current?.animate({ transform: transforms }, ANIMATION);
    return () => animation?.cancel();
  }, [transform]);
  return bar;
}
