import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { useTextWidthChange } from '../hooks/useTextWidthChange';

interface ShrinkTextProps {
  children: ReactNode;
  /**
   * Minimum font size in pixels. Longer text ends in an ellipsis, so set it for words only, not for
   * numbers.
   */
  min?: number;
  /** Allows two lines. The text shrinks if it needs more, or if a word is longer than a line. */
  wraps?: boolean;
  className?: string;
}

/** In pixels. */
const TOLERANCE = 0.05;
/** Minimum font size in pixels if `min` isn't set. If a text needs less, give it more space. */
const MIN_FONT_SIZE = 6;

interface Fit {
  /** Font size in pixels. */
  readonly minSize: number;
  readonly wraps: boolean;
}

const widthOf = (part: Element) => part.getBoundingClientRect().width;

/** Counts positions instead of boxes: text in two directions has several boxes in the same line. */
const linesOf = (line: Element) =>
  new Set(Array.from(line.getClientRects(), ({ top }) => Math.round(top))).size;

const isTooLong = (element: Element, line: Element, wraps: boolean) =>
  widthOf(line) > widthOf(element) + TOLERANCE || (wraps && linesOf(line) > 2);

function shrink(element: HTMLElement, { minSize, wraps }: Fit) {
  const line = element.firstElementChild;
  if (!line) return;
  element.style.fontSize = '';
  element.style.overflowWrap = '';
  if (!isTooLong(element, line, wraps)) return;
  let size = Math.ceil(Number.parseFloat(getComputedStyle(element).fontSize));
  while (size > minSize && isTooLong(element, line, wraps)) {
    const fitting = Math.floor(size * (widthOf(element) / widthOf(line)));
    size = Math.max(Math.min(fitting, size - 1), minSize);
    element.style.fontSize = `${size}px`;
  }
  if (wraps && isTooLong(element, line, wraps)) element.style.overflowWrap = 'anywhere';
}

/**
 * Text in one line that shrinks until it fits. Use it without `min` for numbers and symbols, which
 * must never be cut off.
 */
export function ShrinkText({ children, min, wraps = false, className = '' }: ShrinkTextProps) {
  const text = useRef<HTMLSpanElement>(null);
  const minSize = min ?? MIN_FONT_SIZE;

  useTextWidthChange(text, (element) => shrink(element, { minSize, wraps }), {
    skipsFirst: true,
  });
  useLayoutEffect(() => {
    const element = text.current;
    const box = element?.parentElement;
    const line = element?.firstElementChild;
    if (!element || !box || !line) return;
    let frame = 0;
    const refit = () => shrink(element, { minSize, wraps });
    const observe = (observer: ResizeObserver) => {
      for (const part of [box, element, line]) observer.observe(part);
    };
    const sizeObserver = new ResizeObserver((changes) => {
      if (changes.some(({ target }) => target === box)) refit();
      // The text or an element beside it has grown. Waits for the next frame, because a
      // `ResizeObserver` must not resize the elements that it observes.
      else if (isTooLong(element, line, wraps)) frame = requestAnimationFrame(refit);
    });
    // A `ResizeObserver` runs after layout and before painting. Measuring any earlier would force a
    // separate layout for each text.
    const initialObserver = new ResizeObserver(() => {
      initialObserver.disconnect();
      refit();
      frame = requestAnimationFrame(() => observe(sizeObserver));
    });
    observe(initialObserver);
    return () => {
      initialObserver.disconnect();
      sizeObserver.disconnect();
      cancelAnimationFrame(frame);
    };
  }, [minSize, wraps]);

  const oneLine = min ? 'truncate' : 'whitespace-nowrap';
  // Only words of at least 12 letters are hyphenated. Shorter ones move to the next line.
  const twoLines = 'line-clamp-2 hyphens-auto [hyphenate-limit-chars:12]';
  return (
    <span ref={text} className={`min-w-0 max-w-full ${wraps ? twoLines : oneLine} ${className}`}>
      <bdi className={min ? '' : 'inline-block'}>{children}</bdi>
    </span>
  );
}
