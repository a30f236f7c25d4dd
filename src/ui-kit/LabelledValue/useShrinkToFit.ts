import { useLayoutEffect, useRef } from 'react';
import { useTextWidthChange } from '../hooks/useTextWidthChange';

/** Smallest readable font size, in pixels. */
const MIN_FONT_SIZE = 10;

/**
 * Shrinks a number until it fits on its line. If it is still too long at the smallest size, it
 * continues on a second line.
 */
function shrinkToFit(figure: HTMLElement) {
  figure.style.fontSize = '';
  figure.style.whiteSpace = '';
  figure.style.overflowWrap = '';
  const { clientWidth: availableWidth, scrollWidth: textWidth } = figure;
  if (textWidth <= availableWidth || availableWidth === 0) return;
  const size = Number.parseFloat(getComputedStyle(figure).fontSize);
  const fittingSize = Math.floor((size * availableWidth * 2) / textWidth) / 2;
  figure.style.fontSize = `${Math.max(fittingSize, Math.min(MIN_FONT_SIZE, size))}px`;
  if (fittingSize >= MIN_FONT_SIZE) return;
  figure.style.whiteSpace = 'normal';
  figure.style.overflowWrap = 'anywhere';
}

/**
 * Returns refs for a line and the number in it. The number shrinks if it is too long for the line.
 */
export function useShrinkToFit(enabled: boolean) {
  const line = useRef<HTMLDListElement>(null);
  const figure = useRef<HTMLSpanElement>(null);

  useTextWidthChange(line, () => {
    if (enabled && figure.current) shrinkToFit(figure.current);
  });
  useLayoutEffect(() => {
    const element = figure.current;
    if (!enabled || !element || !line.current) return;
    let width = line.current.clientWidth;
    const observer = new ResizeObserver(([{ target } = {}]) => {
      if (!target || target.clientWidth === width) return;
      width = target.clientWidth;
      shrinkToFit(element);
    });
    observer.observe(line.current);
    return () => observer.disconnect();
  }, [enabled]);

  return { line, figure };
}
