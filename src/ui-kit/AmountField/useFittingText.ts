import { type RefObject, useLayoutEffect } from 'react';

/** Smallest scale at which a number can still be read. */
const MIN_SCALE = 0.6;

function shrink(input: HTMLInputElement) {
  const { style } = input;
  style.scale = style.width = '';
  const { clientWidth, scrollWidth } = input;
  if (scrollWidth <= clientWidth) return;
  // Both widths are rounded to whole pixels, but the text's real width isn't.
  const scale = Math.max(MIN_SCALE, clientWidth / (scrollWidth + 2));
  style.scale = String(scale);
  style.width = `${100 / scale}%`;
}

/**
 * Scales down a number that is longer than its field, so that all digits are visible. The font size
 * doesn't change, because iOS zooms in when the user taps a field with a small font.
 */
export function useFittingText(box: RefObject<HTMLElement | null>, text: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another width
  useLayoutEffect(() => {
    const { current } = box;
    const input = current?.querySelector('input');
    if (!current || !input) return;
    const observer = new ResizeObserver(() => shrink(input));
    observer.observe(current);
    shrink(input);
    return () => observer.disconnect();
  }, [box, text]);
}
