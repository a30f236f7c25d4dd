import { type RefObject, useLayoutEffect, useState } from 'react';

/** How many rows of at least this height, in pixels, the element has room for. */
export function useRowsThatFit(element: RefObject<HTMLElement | null>, rowHeight: number): number {
  const [rows, setRows] = useState(0);
  useLayoutEffect(() => {
    const { current } = element;
    if (!current) return;
    const measure = () => setRows(Math.floor(current.clientHeight / rowHeight));
    const sizes = new ResizeObserver(measure);
    sizes.observe(current);
    measure();
    return () => sizes.disconnect();
  }, [element, rowHeight]);
  return rows;
}
