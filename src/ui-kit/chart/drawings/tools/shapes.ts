import { withAlpha } from '../../config/colour';
import type { Scene } from '../../scene/Scene';
import type { Point, Px } from '../../units';
import type { Sketch } from '../figure/Sketch';
import { box, lineThrough, oval, circle as round, type Trace } from '../figure/traces';
import { defineTool, type ToolDefinition } from './ToolDefinition';

const fill = (sketch: Sketch, trace: Trace) =>
  sketch.body(trace, withAlpha(sketch.colour, sketch.params.rectangleBgOpacity));

export const rectangle = defineTool(2, (sketch, [one, other]) => fill(sketch, box(one, other)));

export const triangle = defineTool(3, (sketch, spots) => fill(sketch, lineThrough(spots, true)));

/** The first point is the centre, the second one is on the circle. */
export const circle = defineTool(2, (sketch, [centre, edge]) =>
  fill(sketch, round(centre, Math.hypot(edge.x - centre.x, edge.y - centre.y))),
);

/** Touches all sides of the rectangle between its two points. */
export const ellipse = defineTool(2, (sketch, [one, other]) => {
  const centre = { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
  const radius = { x: Math.abs(other.x - one.x) / 2, y: Math.abs(other.y - one.y) / 2 };
  fill(sketch, oval(centre, radius));
});

/** One side is between the first two points, the opposite one leads through the third. */
export const rotatedRectangle = defineTool(3, (sketch, [from, to, other]) => {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const along = ((other.x - from.x) * dx + (other.y - from.y) * dy) / (dx * dx + dy * dy || 1);
  const across = { x: other.x - from.x - along * dx, y: other.y - from.y - along * dy };
  const beside = ({ x, y }: Point) => ({ x: x + across.x, y: y + across.y });
  fill(sketch, lineThrough([from, to, beside(to), beside(from)], true));
});

/**
 * Returns the outline of an arrow. The head is half as long as `size`, regardless of the length of
 * the arrow.
 */
function solidArrow(tail: Point, tip: Point, size: Px): Trace {
  const length = Math.hypot(tip.x - tail.x, tip.y - tail.y) || 1;
  const [ux, uy] = [(tip.x - tail.x) / length, (tip.y - tail.y) / length];
  const pointAt = (fromTip: Px, fromCentreLine: Px) => ({
    x: tip.x - ux * fromTip - uy * fromCentreLine,
    y: tip.y - uy * fromTip + ux * fromCentreLine,
  });
  const cornersOnSide = (side: 1 | -1) => [
    pointAt(length, side * 0.18 * size),
    pointAt(size / 2, side * 0.18 * size),
    pointAt(size / 2, side * 0.5 * size),
  ];
  return lineThrough([...cornersOnSide(1), tip, ...cornersOnSide(-1).toReversed()], true);
}

/** Thick arrow, whose head grows with its length. */
export const arrowMarker = defineTool(2, (sketch, [tail, tip]) => {
  const length = Math.hypot(tip.x - tail.x, tip.y - tail.y);
  const size = Math.min(Math.max(length * 0.4, 12), 32);
  sketch.body(solidArrow(tail, tip, size), sketch.colour, { width: 1 });
});

const SIZE: Px = 20;
const GAP: Px = 3;

/**
 * Creates a tool for a short arrow that points in the direction (`x`, `y`). `colour` names the
 * setting with its initial colour: the colour of rising or of falling prices.
 */
const createArrowTool = (
  x: number,
  y: number,
  colour?: 'longColor' | 'shortColor',
): ToolDefinition =>
  defineTool(
    1,
    (sketch, [spot]) => {
      const pointAt = (distance: Px) => ({ x: spot.x - x * distance, y: spot.y - y * distance });
      sketch.body(solidArrow(pointAt(SIZE + GAP), pointAt(GAP), SIZE), sketch.colour, { width: 1 });
    },
    { style: ({ config }: Scene) => (colour ? { colour: config.setting[colour] } : {}) },
  );

export const arrowUp = createArrowTool(0, -1, 'longColor');
export const arrowDown = createArrowTool(0, 1, 'shortColor');
export const arrowLeft = createArrowTool(-1, 0);
export const arrowRight = createArrowTool(1, 0);
