import { type RefObject, useLayoutEffect, useRef } from 'react';
import { tryParseDecimal } from '@/lib/decimal';

const FLASH_MS = 400;

interface Flash {
  readonly frame: number;
  readonly elements: Set<HTMLElement>;
}

/** The colour in which an element is lit at the moment belongs to the latest flash. */
const lit = new WeakMap<HTMLElement, Flash>();

let latest: Flash | null = null;

/** Prices that change in the same frame go out together: a timer for each would cost more than they. */
function flashOfFrame(): Flash {
  const frame = Number(document.timeline.currentTime);
  if (latest?.frame === frame) return latest;
  const flash = { frame, elements: new Set<HTMLElement>() };
  latest = flash;
  setTimeout(() => {
    // Of a page that is out of sight, the frame may still be the same.
    if (latest === flash) latest = null;
    for (const element of flash.elements) {
      if (lit.get(element) === flash) element.style.color = '';
    }
  }, FLASH_MS);
  return flash;
}

/**
 * Colours an element for a moment. The colour goes at once: one that fades would be drawn anew in
 * every frame, for every price of a list.
 */
function flash(element: HTMLElement, colour: string) {
  const now = flashOfFrame();
  now.elements.add(element);
  lit.set(element, now);
  element.style.color = colour;
}

/** Lights an element up for a moment when its value goes up or down. */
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
