import { type RefObject, useLayoutEffect, useRef } from 'react';
import { tryParseDecimal } from '@/lib/decimal';

const FLASH_MS = 600;

/** Colours an element for a moment when its value goes up or down. Its size never changes. */
export function useFlash(element: RefObject<HTMLElement | null>, value: string | null | undefined) {
  const previous = useRef(value);
  useLayoutEffect(() => {
    const before = tryParseDecimal(previous.current);
    const now = tryParseDecimal(value);
    previous.current = value;
    if (!before || !now || now.eq(before)) return;
    const colour = now.gt(before) ? 'var(--color-rise)' : 'var(--color-fall)';
    const flash = element.current?.animate([{ color: colour }, {}], {
      duration: FLASH_MS,
      easing: 'ease-in',
    });
    return () => flash?.cancel();
  }, [element, value]);
}
