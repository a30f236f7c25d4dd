import { type RefObject, useLayoutEffect } from 'react';

/** Smallest scale at which a number can still be read. */
const SMALLEST = 0.6;

function shrink(input: HTMLInputElement) {
  const { style } = input;
  style.scale = style.width = '';
  const { clientWidth, scrollWidth } = input;
  if (scrollWidth <= clientWidth) return;
  // Both widths are rounded to whole pixels, but the text's real width isn't.
  const share = Math.max(SMALLEST, clientWidth / (scrollWidth + 2));
  style.scale = String(share);
  style.width = `${100 / share}%`;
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
    const sizes = new ResizeObserver(() => shrink(input));
    sizes.observe(current);
    shrink(input);
    return () => sizes.disconnect();
  }, [box, text]);
}
