import { type RefObject, useEffect } from 'react';
import { onward } from '@/ui-kit/theme/onward';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';

/** In pixels a second. */
const SPEED = 10;
const PAUSE_MS = 3000;
/** So far it goes on the way that the finger has sent it back. */
const WAY_BACK = 200;

/**
 * Moves a strip that holds its content three times slowly on. Whoever touches it moves it; a while
 * after that it goes on by itself.
 */
export function useDrift(strip: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const element = strip.current;
    if (!element || prefersReducedMotion()) return;
    // One pixel of the screen at a time: what wouldn't be seen needn't be drawn.
    const step = 1 / devicePixelRatio;
    const round = element.scrollWidth / 3;
    let position = round;
    let back = 0;
    let timer: ReturnType<typeof setTimeout>;
    element.scrollLeft = position * onward();

    const drift = () => {
      position += back > 0 ? -step : step;
      back -= step;
      if (position >= 2 * round) position -= round;
      if (position < round) position += round;
      element.scrollLeft = position * onward();
      const isTurning = back <= 0 && back > -step;
      timer = setTimeout(drift, isTurning ? PAUSE_MS : (step / SPEED) * 1000);
    };
    const hold = () => clearTimeout(timer);
    const release = () => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        const moved = Math.abs(element.scrollLeft);
        back = moved < position ? WAY_BACK : 0;
        position = moved;
        drift();
      }, PAUSE_MS);
    };
    drift();
    element.addEventListener('pointerdown', hold);
    // A finger that scrolls ends its pointer with `pointercancel`.
    for (const end of ['pointerup', 'pointercancel']) element.addEventListener(end, release);
    return () => {
      clearTimeout(timer);
      element.removeEventListener('pointerdown', hold);
      for (const end of ['pointerup', 'pointercancel']) element.removeEventListener(end, release);
    };
  }, [strip]);
}
