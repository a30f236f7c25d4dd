import { type RefObject, useLayoutEffect, useRef } from 'react';
import { tryParseDecimal } from '@/lib/decimal';

const FLASH_MS = 400;

/**
 * Colours an element for a moment when its value goes up or down. The colour goes at once: one that
 * fades would be drawn anew in every frame, for every price of a list.
 */
export function useFlash(element: RefObject<HTMLElement | null>, value: string | null | undefined) {
  const previous = useRef(value);
  useLayoutEffect(() => {
    const before = tryParseDecimal(previous.current);
    const now = tryParseDecimal(value);
    const style = element.current?.style;
    previous.current = value;
    if (!style || !before || !now || now.eq(before)) return;
    style.color = now.gt(before) ? 'var(--color-rise)' : 'var(--color-fall)';
    const fade = () => {
      style.color = '';
    };
    const end = setTimeout(fade, FLASH_MS);
    return () => {
      clearTimeout(end);
      fade();
    };
  }, [element, value]);
}
