import { useLayoutEffect, useRef } from 'react';
import { useTextWidthChange } from '../hooks/useTextWidthChange';

/** Smallest readable font size, in pixels. */
const SMALLEST = 10;

/**
 * Shrinks a number until it fits on its line. It breaks only if it is still too long at the
 * smallest size.
 */
function makeFit(figure: HTMLElement) {
  figure.style.fontSize = '';
  figure.style.whiteSpace = '';
  figure.style.overflowWrap = '';
  const { clientWidth: room, scrollWidth: needed } = figure;
  if (needed <= room || room === 0) return;
  const size = Number.parseFloat(getComputedStyle(figure).fontSize);
  const fitting = Math.floor((size * room * 2) / needed) / 2;
  figure.style.fontSize = `${Math.max(fitting, Math.min(SMALLEST, size))}px`;
  if (fitting >= SMALLEST) return;
  figure.style.whiteSpace = 'normal';
  figure.style.overflowWrap = 'anywhere';
}

export function useShrinkToFit(isNumber: boolean) {
  const line = useRef<HTMLDListElement>(null);
  const figure = useRef<HTMLSpanElement>(null);

  useTextWidthChange(line, () => {
    if (isNumber && figure.current) makeFit(figure.current);
  });
  useLayoutEffect(() => {
    const element = figure.current;
    if (!isNumber || !element || !line.current) return;
    let width = line.current.clientWidth;
    const resize = new ResizeObserver(([{ target } = {}]) => {
      if (!target || target.clientWidth === width) return;
      width = target.clientWidth;
      makeFit(element);
    });
    resize.observe(line.current);
    return () => resize.disconnect();
  }, [isNumber]);

  return { line, figure };
}
