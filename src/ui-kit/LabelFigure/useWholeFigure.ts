import { useLayoutEffect, useRef } from 'react';
import { useNewWidth } from '../hooks/useNewWidth';

/** In pixels: a smaller number can't be read. */
const SMALLEST = 10;

/** Makes a number as small as its line asks for. Only one that is still too long then breaks. */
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

export function useWholeFigure(isNumber: boolean) {
  const line = useRef<HTMLDListElement>(null);
  const figure = useRef<HTMLSpanElement>(null);

  useNewWidth(line, () => {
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
