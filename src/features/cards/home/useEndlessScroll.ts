import { type RefObject, useEffect } from 'react';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';

/** In pixels per second. */
const SPEED = 10;
const PAUSE_MS = 3000;
/**
 * Distance in pixels that the strip keeps moving backwards after the user has dragged it that way.
 */
const WAY_BACK = 200;

/**
 * Scrolls a strip slowly and endlessly. It must contain its content three times. When the user
 * drags it, it stops, and starts again `PAUSE_MS` later.
 */
export function useEndlessScroll(strip: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const element = strip.current;
    if (!element || prefersReducedMotion()) return;
    // One physical pixel. Smaller steps would be rendered without a visible change.
    const step = 1 / devicePixelRatio;
    const round = element.scrollWidth / 3;
    let position = round;
    let back = 0;
    let timer: ReturnType<typeof setTimeout>;
    element.scrollLeft = position * readingDirectionSign();

    const drift = () => {
      position += back > 0 ? -step : step;
      back -= step;
      if (position >= 2 * round) position -= round;
      if (position < round) position += round;
      element.scrollLeft = position * readingDirectionSign();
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
    // When a touch turns into scrolling, browsers send `pointercancel` instead of `pointerup`.
    for (const end of ['pointerup', 'pointercancel']) element.addEventListener(end, release);
    return () => {
      clearTimeout(timer);
      element.removeEventListener('pointerdown', hold);
      for (const end of ['pointerup', 'pointercancel']) element.removeEventListener(end, release);
    };
  }, [strip]);
}
