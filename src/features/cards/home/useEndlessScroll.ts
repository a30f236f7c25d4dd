import { type RefObject, useEffect } from 'react';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';

/** In pixels per second. */
const SPEED = 10;
const RESTART_DELAY_MS = 3000;
/**
 * Distance in pixels that the strip keeps moving backwards after the user has dragged it that way.
 */
const BACKWARD_DISTANCE = 200;

/**
 * Scrolls a strip slowly and endlessly. It must contain its content three times. When the user
 * drags it, it stops, and starts again `RESTART_DELAY_MS` later.
 */
export function useEndlessScroll(strip: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const element = strip.current;
    if (!element || prefersReducedMotion()) return;
    // One physical pixel. Smaller steps would be rendered without a visible change.
    const step = 1 / devicePixelRatio;
    const contentWidth = element.scrollWidth / 3;
    let position = contentWidth;
    let backwardDistance = 0;
    let timer: ReturnType<typeof setTimeout>;
    element.scrollLeft = position * readingDirectionSign();

    const moveStep = () => {
      position += backwardDistance > 0 ? -step : step;
      backwardDistance -= step;
      if (position >= 2 * contentWidth) position -= contentWidth;
      if (position < contentWidth) position += contentWidth;
      element.scrollLeft = position * readingDirectionSign();
      const isTurning = backwardDistance <= 0 && backwardDistance > -step;
      timer = setTimeout(moveStep, isTurning ? RESTART_DELAY_MS : (step / SPEED) * 1000);
    };
    const hold = () => clearTimeout(timer);
    const release = () => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        const draggedPosition = Math.abs(element.scrollLeft);
        backwardDistance = draggedPosition < position ? BACKWARD_DISTANCE : 0;
        position = draggedPosition;
        moveStep();
      }, RESTART_DELAY_MS);
    };
    moveStep();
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
