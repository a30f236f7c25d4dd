import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { useNewWidth } from '../hooks/useNewWidth';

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

interface Fit {
  /** In pixels. */
  readonly smallest: number;
  readonly wraps: boolean;
}

const widthOf = (part: Element) => part.getBoundingClientRect().width;

/** Words that run the other way have a box of their own in the same line. */
const linesOf = (line: Element) =>
  new Set(Array.from(line.getClientRects(), ({ top }) => Math.round(top))).size;

const isTooLong = (element: Element, line: Element, wraps: boolean) =>
  widthOf(line) > widthOf(element) + TOLERANCE || (wraps && linesOf(line) > 2);

function shrink(element: HTMLElement, { smallest, wraps }: Fit) {
  const line = element.firstElementChild;
  if (!line) return;
  element.style.fontSize = '';
  element.style.overflowWrap = '';
  if (!isTooLong(element, line, wraps)) return;
  let size = Math.ceil(Number.parseFloat(getComputedStyle(element).fontSize));
  while (size > smallest && isTooLong(element, line, wraps)) {
    const fitting = Math.floor(size * (widthOf(element) / widthOf(line)));
    size = Math.max(Math.min(fitting, size - 1), smallest);
    element.style.fontSize = `${size}px`;
  }
  if (wraps && isTooLong(element, line, wraps)) element.style.overflowWrap = 'anywhere';
}

/** One line that grows smaller until it fits. Numbers and pairs are never cut. */
export function ShrinkText({ children, min, wraps = false, className = '' }: ShrinkTextProps) {
  const text = useRef<HTMLSpanElement>(null);
  const smallest = min ?? SMALLEST;

  useNewWidth(text, (element) => shrink(element, { smallest, wraps }), { notFirst: true });
  useLayoutEffect(() => {
    const element = text.current;
    const box = element?.parentElement;
    const line = element?.firstElementChild;
    if (!element || !box || !line) return;
    let frame = 0;
    const refit = () => shrink(element, { smallest, wraps });
    const observe = (observer: ResizeObserver) => {
      for (const part of [box, element, line]) observer.observe(part);
    };
    const sizes = new ResizeObserver((changes) => {
      if (changes.some(({ target }) => target === box)) refit();
      // The text, or what stands beside it, has grown. In the next frame: an observer must not resize
      // what it observes.
      else if (isTooLong(element, line, wraps)) frame = requestAnimationFrame(refit);
    });
    // It hears when the browser has laid out the page and not shown it yet. Whoever measures before that
    // makes it lay out the page for each text.
    const first = new ResizeObserver(() => {
      first.disconnect();
      refit();
      frame = requestAnimationFrame(() => observe(sizes));
    });
    observe(first);
    return () => {
      first.disconnect();
      sizes.disconnect();
      cancelAnimationFrame(frame);
    };
  }, [smallest, wraps]);

  const oneLine = min ? 'truncate' : 'whitespace-nowrap';
  // Shorter words go to the next line whole.
  const twoLines = 'line-clamp-2 hyphens-auto [hyphenate-limit-chars:12]';
  return (
    <span ref={text} className={`min-w-0 max-w-full ${wraps ? twoLines : oneLine} ${className}`}>
      <bdi className={min ? '' : 'inline-block'}>{children}</bdi>
    </span>
  );
}
