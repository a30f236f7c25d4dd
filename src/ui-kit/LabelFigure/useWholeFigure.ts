import { useLayoutEffect, useRef } from 'react';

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
  const figure = useRef<HTMLSpanElement>(null);

  useLayoutEffect(() => {
    if (isNumber && figure.current) makeFit(figure.current);
  });
  useLayoutEffect(() => {
    const element = figure.current;
    const line = element?.closest('dl');
    if (!isNumber || !element || !line) return;
    let width = line.clientWidth;
    const resize = new ResizeObserver(() => {
      if (line.clientWidth === width) return;
      width = line.clientWidth;
      makeFit(element);
    });
    resize.observe(line);
    return () => resize.disconnect();
  }, [isNumber]);

  return figure;
}
