import { type RefObject, useLayoutEffect, useRef } from 'react';
import { tryParseDecimal } from '@/lib/decimal';

const FLASH_MS = 400;

interface Flash {
  readonly frame: number;
  readonly elements: Set<HTMLElement>;
}

/** Latest flash of each element. Only that one may remove the colour. */
const latestFlashes = new WeakMap<HTMLElement, Flash>();

let latest: Flash | null = null;

/**
 * Returns the flash of the current frame. Prices that change in the same frame share a timer, as a
 * timer for each would cost more than the flash itself.
 */
function flashOfFrame(): Flash {
  const frame = Number(document.timeline.currentTime);
  if (latest?.frame === frame) return latest;
  const flash = { frame, elements: new Set<HTMLElement>() };
  latest = flash;
  setTimeout(() => {
    // While the page is hidden, the next change may have the same frame time, but needs a new
    // timer.
    if (latest === flash) latest = null;
    for (const element of flash.elements) {
      if (latestFlashes.get(element) === flash) element.style.color = '';
    }
  }, FLASH_MS);
  return flash;
}

/**
 * Colours an element for `FLASH_MS`. The colour disappears without a transition, which would
 * repaint every price of a list in every frame.
 */
function flash(element: HTMLElement, colour: string) {
  const currentFlash = flashOfFrame();
  currentFlash.elements.add(element);
  latestFlashes.set(element, currentFlash);
  element.style.color = colour;
}

/** Briefly colours an element when its value rises or falls. */
export function useFlash(element: RefObject<HTMLElement | null>, value: string | null | undefined) {
  const previous = useRef(value);
  useLayoutEffect(() => {
    const before = tryParseDecimal(previous.current);
    const now = tryParseDecimal(value);
    previous.current = value;
    if (!element.current || !before || !now || now.eq(before)) return;
    flash(element.current, now.gt(before) ? 'var(--color-rise)' : 'var(--color-fall)');
  }, [element, value]);
}
