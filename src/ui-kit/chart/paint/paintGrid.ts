import type { ChartConfig } from '../config/chartConfig';
import { stroke } from '../config/styleCodecs';
import type { Scene } from '../scene/Scene';
import type { Point, Px, Rect } from '../units';
import type { Pen } from './Pen';

type Line = readonly [Point, Point];

const horizontalLine = ({ left, right }: Rect, y: Px): Line => [
  { x: left, y },
  { x: right, y },
];

const verticalLine = (x: Px, top: Px, bottom: Px): Line => [
  { x, y: top },
  { x, y: bottom },
];

/** Returns the vertical lines. Only the two at the edges run across the time axis. */
function columnLines({ config, main, rect, sub }: Scene, count: number): Line[] {
  const belowTimes = sub[0]?.rect.bottom ?? main.rect.bottom;
  const inner = Array.from({ length: Math.max(count - 1, 0) }, (_, index) => {
    const x = rect.left + ((rect.right - rect.left) * (index + 1)) / count;
    return [
      verticalLine(x, main.rect.top, main.rect.bottom),
      verticalLine(x, belowTimes, rect.bottom),
    ];
  });
  const edge = (x: Px) => verticalLine(x, rect.top, rect.bottom);
  return [edge(rect.left), ...inner.flat(), edge(rect.right - config.setting.pixel)];
}

export function paintGrid(pen: Pen, scene: Scene) {
  pen.clear();
  const { horizontal, show, vertical } = scene.config.grid;
  if (!show) return;
  // A line exactly at the edge would be outside the canvas.
  const lowest = scene.rect.bottom - scene.config.setting.pixel;
  const edges = scene.sub.map(({ rect }) => Math.min(rect.bottom, lowest));
  const rows = [...gridRows(scene.main.rect, vertical.count), ...edges];
  if (horizontal.show)
    pen.lines(
      rows.map((y) => horizontalLine(scene.rect, y)),
      styleOf(horizontal),
    );
  if (vertical.show) pen.lines(columnLines(scene, vertical.count), styleOf(vertical));
}

const styleOf = ({ color, dashes, type, width }: ChartConfig['grid']['horizontal']) => ({
  type,
  length: null,
  dashes,
  paint: stroke(color, width),
});

/** Height of a row, as a fraction of the width of a column. */
const ROW_TO_COLUMN = 0.64;

/**
 * Returns the positions of the main pane's horizontal grid lines: evenly spaced from the bottom,
 * and at the top edge.
 */
export function gridRows({ bottom, left, right, top }: Rect, columns: number): Px[] {
  if (bottom <= top || right <= left) return [];
  const step = columns > 0 ? ((right - left) / columns) * ROW_TO_COLUMN : bottom - top;
  const between: Px[] = [];
  for (let y = bottom - step; y > top + 0.001; y -= step) between.unshift(y);
  return [top, ...between, bottom];
}
