import { type ReactNode, useLayoutEffect, useRef } from 'react';

interface ShrinkTextProps {
  children: ReactNode;
  /** The smallest size in pixels; a text that is still too long ends in an ellipsis. */
  min: number;
  className?: string;
}

/** In pixels. A small part of one already makes an ellipsis. */
const TOLERANCE = 0.05;

/** One line that grows smaller, pixel by pixel, until it fits. */
export function ShrinkText({ children, min, className = '' }: ShrinkTextProps) {
  const text = useRef<HTMLSpanElement>(null);

  useLayoutEffect(() => {
    const element = text.current;
    const box = element?.parentElement;
    const line = element?.firstElementChild;
    if (!element || !box || !line) return;
    const widthOf = (part: Element) => part.getBoundingClientRect().width;
    const isCut = () => widthOf(line) > widthOf(element) + TOLERANCE;
    const shrink = () => {
      element.style.fontSize = '';
      if (!isCut()) return;
      let size = Math.floor(Number.parseFloat(getComputedStyle(element).fontSize));
      while (size > min && isCut()) {
        size -= 1;
        element.style.fontSize = `${size}px`;
      }
    };
    shrink();
    const resize = new ResizeObserver(shrink);
    resize.observe(box);
    // What stands beside it may grow too. In the next frame: an observer must not resize what it observes.
    let frame = 0;
    const squeeze = new ResizeObserver(() => {
      if (isCut()) frame = requestAnimationFrame(shrink);
    });
    squeeze.observe(element);
    return () => {
      resize.disconnect();
      squeeze.disconnect();
      cancelAnimationFrame(frame);
    };
  });

  return (
    <span ref={text} className={`min-w-0 max-w-full truncate ${className}`}>
      <bdi>{children}</bdi>
    </span>
  );
}
