import { type RefObject, useLayoutEffect } from 'react';

/** As small as a number can still be read. */
const SMALLEST = 0.6;

function shrink(input: HTMLInputElement) {
  const { style } = input;
  style.scale = style.width = '';
  const { clientWidth, scrollWidth } = input;
  if (scrollWidth <= clientWidth) return;
  // Both are whole pixels, the text is not.
  const share = Math.max(SMALLEST, clientWidth / (scrollWidth + 2));
  style.scale = String(share);
  style.width = `${100 / share}%`;
}

/**
 * Draws a number that is longer than its field smaller, so that every digit shows. The size of its
 * font stays: when a field with a small one is tapped, iOS zooms into the page.
 */
export function useFittingText(box: RefObject<HTMLElement | null>, text: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another length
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
