import { type RefObject, useLayoutEffect, useRef } from 'react';
import { tryParseDecimal } from '@/lib/decimal';
import { flash } from './flash';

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
