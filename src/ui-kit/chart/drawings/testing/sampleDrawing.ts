/*
 * Builds sample drawings for a given tool, placed in the visible part of a chart. Positions start
 * as fractions of the pane, either from the table of typical shapes or from a generated pattern,
 * and the chart's coordinates turn them into points with a time and a price. The tool's definition
 * then decides whether these points are kept, replaced by ones derived from the first, or dropped
 * in favour of a place on the screen.
 */
import type { Scene } from '../../scene/Scene';
import type { Point } from '../../units';
import { ChartCoordinates } from '../ChartCoordinates';
import { toolFor } from '../sketchOf';
import type { Drawing, DrawingTool } from '../types';

interface SampleArea {
  /** Left edge, as a fraction of the visible width. */
  readonly left?: number;
  /** As a fraction of the visible width. */
  readonly width?: number;
}

/** Points for tools that need a typical shape. The others get a zigzag. */
const POSITIONS: Partial<Record<DrawingTool, readonly (readonly [x: number, y: number])[]>> = {
  curve: [
    [0, 0.7],
    [1, 0.6],
    [0.5, 0.3],
  ],
  arc: [
    [0, 0.6],
    [1, 0.6],
    [0.5, 0.4],
  ],
  double_curve: [
    [0, 0.5],
    [1, 0.5],
    [0.33, 0.3],
    [0.67, 0.7],
  ],
  circle: [
    [0.5, 0.5],
    [0.65, 0.35],
  ],
  fib_retracement: [
    [0, 0.8],
    [0.4, 0.3],
  ],
  fib_trend_ext: [
    [0, 0.9],
    [0.2, 0.65],
    [0.4, 0.8],
  ],
  fib_channel: [
    [0, 0.5],
    [0.6, 0.25],
    [0.5, 0.55],
  ],
  fib_timezone: [
    [0, 0.7],
    [0.07, 0.5],
  ],
  fib_trend_time: [
    [0, 0.7],
    [0.3, 0.4],
    [0.4, 0.6],
  ],
  fib_speed_resist_arcs: [
    [0.2, 0.9],
    [0.5, 0.3],
  ],
  abcd_pattern: [
    [0, 0.8],
    [0.3, 0.3],
    [0.55, 0.6],
    [1, 0.15],
  ],
  xabcd_pattern: [
    [0, 0.85],
    [0.25, 0.2],
    [0.45, 0.6],
    [0.7, 0.3],
    [1, 0.75],
  ],
  elliott_impulse_wave: [
    [0, 0.85],
    [0.2, 0.6],
    [0.35, 0.72],
    [0.65, 0.3],
    [0.8, 0.45],
    [1, 0.15],
  ],
  elliott_triangle_wave: [
    [0, 0.2],
    [0.2, 0.8],
    [0.4, 0.35],
    [0.6, 0.7],
    [0.8, 0.45],
    [1, 0.6],
  ],
  elliott_correction: [
    [0, 0.2],
    [0.35, 0.6],
    [0.6, 0.4],
    [1, 0.8],
  ],
  head_and_shoulders: [
    [0, 0.7],
    [0.17, 0.4],
    [0.33, 0.65],
    [0.5, 0.2],
    [0.67, 0.6],
    [0.83, 0.4],
    [1, 0.7],
  ],
  price_note: [
    [0.3, 0.7],
    [0.6, 0.4],
  ],
};

/** Returns as many points as the tool needs. */
function positionsOf(tool: DrawingTool, { left = 0.15, width = 0.7 }: SampleArea): Point[] {
  const positions = POSITIONS[tool];
  // Only x is scaled into the area, while y stays a fraction of the whole pane. With the default
  // area, x 0.5 becomes 0.15 + 0.5 * 0.7 = 0.5.
  if (positions) return positions.map(([x, y]) => ({ x: left + x * width, y }));
  // The eraser has no definition, so it falls back to a single point.
  const { isFreehand, points = 1 } = toolFor({ tool }) ?? {};
  // Tools without a fixed number of points report infinity, which can't be the length of an array.
  const count = Number.isFinite(points) ? points : isFreehand ? 40 : 5;
  // Two points get x 0.15 and 0.85 in the default area. A single point is centred separately,
  // because count - 1 would be a division by zero.
  return Array.from({ length: count }, (_, index) => ({
    x: left + (count === 1 ? width / 2 : (width * index) / (count - 1)),
    y: isFreehand
      ? 0.5 + 0.15 * Math.sin(index / 4)
      : count === 1
        ? 0.6
        : index % 2 === 0
          ? 0.7
          : 0.35,
  }));
}

/** Returns a drawing made with this tool, in the visible part of the chart. */
export function sampleDrawing(tool: DrawingTool, scene: Scene, area: SampleArea = {}): Drawing {
  const coordinates = new ChartCoordinates(scene);
  const definition = toolFor({ tool });
  const [first, ...others] = positionsOf(tool, area).map((position) =>
    coordinates.pointAt(coordinates.pointAtPanePosition(position), {
      snapsToCandle: !definition?.isFreehand,
    }),
  );
  // A tool that completes its own points gets only the first position, and the others are
  // discarded.
  const points = first
    ? (definition?.completePoints?.(first, coordinates) ?? [first, ...others])
    : [];
  const colour = scene.config.draw.drawLine.paint.color;
  // The tool's style comes after the defaults, so it wins. Drawings that stay on the screen have
  // no points, because `spotsOf` derives their only spot from `place`.
  return {
    id: `${tool} ${area.left}`,
    tool,
    points: definition?.staysOnScreen ? [] : points,
    ...(definition?.staysOnScreen && { place: { x: 0.5, y: 0.5 } }),
    style: { colour, width: 1.5, ...definition?.style?.(scene) },
    ...(definition?.content === 'text' && { text: 'Breakout 突破' }),
  };
}
