import type { Px, Rect } from '../units';

/** A row is this part of the width of a column. */
const ROW_TO_COLUMN = 0.64;

/** Where the level grid lines of the main pane stand: evenly from the bottom, and at the top edge. */
export function gridRows({ bottom, left, right, top }: Rect, columns: number): Px[] {
  if (bottom <= top || right <= left) return [];
  const step = columns > 0 ? ((right - left) / columns) * ROW_TO_COLUMN : bottom - top;
  const between: Px[] = [];
  for (let y = bottom - step; y > top + 0.001; y -= step) between.unshift(y);
  return [top, ...between, bottom];
}
