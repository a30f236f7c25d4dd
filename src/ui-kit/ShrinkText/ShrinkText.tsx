import { type ReactNode, useLayoutEffect, useRef } from 'react';

interface ShrinkTextProps {
  children: ReactNode;
  /** For words only: their smallest size in pixels, at which they end in an ellipsis. */
  min?: number;
  /** They may take two lines. Then they shrink until no word is broken. */
  wraps?: boolean;
  className?: string;
}

/** In pixels. */
const TOLERANCE = 0.05;
/** In pixels. Where a text would have to be smaller, the place is wrong for it. */
const SMALLEST = 6;

/** One line that grows smaller until it fits. Numbers and pairs are never cut. */
export function ShrinkText({ children, min, wraps = false, className = '' }: ShrinkTextProps) {
  const text = useRef<HTMLSpanElement>(null);

  useLayoutEffect(() => {
    const element = text.current;
    const box = element?.parentElement;
    const line = element?.firstElementChild;
    if (!element || !box || !line) return;
    const widthOf = (part: Element) => part.getBoundingClientRect().width;
    const isTooLong = () =>
      widthOf(line) > widthOf(element) + TOLERANCE || (wraps && line.getClientRects().length > 2);
    const shrink = () => {
      element.style.fontSize = '';
      element.style.overflowWrap = '';
      if (!isTooLong()) return;
      const smallest = min ?? SMALLEST;
      let size = Math.ceil(Number.parseFloat(getComputedStyle(element).fontSize));
      while (size > smallest && isTooLong()) {
        const fitting = Math.floor(size * (widthOf(element) / widthOf(line)));
        size = Math.max(Math.min(fitting, size - 1), smallest);
        element.style.fontSize = `${size}px`;
      }
      if (wraps && isTooLong()) element.style.overflowWrap = 'anywhere';
    };
    shrink();
    let frame = 0;
    const sizes = new ResizeObserver((changes) => {
      if (changes.some(({ target }) => target === box)) shrink();
      // The text, or what stands beside it, has grown. In the next frame: an observer must not resize
      // what it observes.
      else if (isTooLong()) frame = requestAnimationFrame(shrink);
    });
    for (const part of [box, element, line]) sizes.observe(part);
    return () => {
      sizes.disconnect();
      cancelAnimationFrame(frame);
    };
  });

  const oneLine = min ? 'truncate' : 'whitespace-nowrap';
  return (
    <span
      ref={text}
      className={`min-w-0 max-w-full ${wraps ? 'line-clamp-2 hyphens-auto' : oneLine} ${className}`}
    >
      <bdi className={min ? '' : 'inline-block'}>{children}</bdi>
    </span>
  );
}
