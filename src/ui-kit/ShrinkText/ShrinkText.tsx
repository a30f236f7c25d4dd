import { type ReactNode, useLayoutEffect, useRef } from 'react';

interface ShrinkTextProps {
  children: ReactNode;
  /** For words only: their smallest size in pixels, at which they end in an ellipsis. */
  min?: number;
  className?: string;
}

/** In pixels. */
const TOLERANCE = 0.05;
/** In pixels. Where a text would have to be smaller, the place is wrong for it. */
const SMALLEST = 6;

/** One line that grows smaller until it fits. Numbers and pairs are never cut. */
export function ShrinkText({ children, min, className = '' }: ShrinkTextProps) {
  const text = useRef<HTMLSpanElement>(null);

  useLayoutEffect(() => {
    const element = text.current;
    const box = element?.parentElement;
    const line = element?.firstElementChild;
    if (!element || !box || !line) return;
    const widthOf = (part: Element) => part.getBoundingClientRect().width;
    const isTooLong = () => widthOf(line) > widthOf(element) + TOLERANCE;
    const shrink = () => {
      element.style.fontSize = '';
      let size = Math.ceil(Number.parseFloat(getComputedStyle(element).fontSize));
      const smallest = min ?? SMALLEST;
      while (size > smallest && isTooLong()) {
        const fitting = Math.floor(size * (widthOf(element) / widthOf(line)));
        size = Math.max(Math.min(fitting, size - 1), smallest);
        element.style.fontSize = `${size}px`;
      }
    };
    // It speaks up at once, too, when the page has been laid out: to measure now would do that twice.
    const resize = new ResizeObserver(shrink);
    resize.observe(box);
    // The text, or what stands beside it, may grow too. In the next frame: an observer must not resize
    // what it observes.
    let frame = 0;
    const squeeze = new ResizeObserver(() => {
      if (isTooLong()) frame = requestAnimationFrame(shrink);
    });
    squeeze.observe(element);
    squeeze.observe(line);
    return () => {
      resize.disconnect();
      squeeze.disconnect();
      cancelAnimationFrame(frame);
    };
  });

  return (
    <span
      ref={text}
      className={`min-w-0 max-w-full ${min ? 'truncate' : 'whitespace-nowrap'} ${className}`}
    >
      <bdi className={min ? '' : 'inline-block'}>{children}</bdi>
    </span>
  );
}
