import { withAlpha } from '../../config/colour';
import type { Scene } from '../../scene/Scene';
import type { Point, Px } from '../../units';
import type { Sketch } from '../figure/Sketch';
import { box, corners, oval, circle as round, type Trace } from '../figure/traces';
import { type Tool, toolOf } from './Tool';

const fill = (sketch: Sketch, trace: Trace) =>
  sketch.body(trace, withAlpha(sketch.colour, sketch.params.rectangleBgOpacity));

export const rectangle = toolOf(2, (sketch, [one, other]) => fill(sketch, box(one, other)));

export const triangle = toolOf(3, (sketch, spots) => fill(sketch, corners(spots, true)));

/** Around its first point, through the second. */
export const circle = toolOf(2, (sketch, [centre, edge]) =>
  fill(sketch, round(centre, Math.hypot(edge.x - centre.x, edge.y - centre.y))),
);

/** As large as the rectangle between its two points. */
export const ellipse = toolOf(2, (sketch, [one, other]) => {
  const centre = { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
  const radius = { x: Math.abs(other.x - one.x) / 2, y: Math.abs(other.y - one.y) / 2 };
  fill(sketch, oval(centre, radius));
});

/** One side lies between the first two points, the other leads through the third. */
export const rotatedRectangle = toolOf(3, (sketch, [from, to, other]) => {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const along = ((other.x - from.x) * dx + (other.y - from.y) * dy) / (dx * dx + dy * dy || 1);
  const across = { x: other.x - from.x - along * dx, y: other.y - from.y - along * dy };
  const beside = ({ x, y }: Point) => ({ x: x + across.x, y: y + across.y });
  fill(sketch, corners([from, to, beside(to), beside(from)], true));
});

/** From its tail, the widths on one side of it: along an arrow that is 1 long and 1 wide at its head. */
const ARROW = [
  { x: 1, y: 0.18 },
  { x: 0.5, y: 0.18 },
  { x: 0.5, y: 0.5 },
] as const;

/** Its outline: the head is as long as half of `size`, however long the whole is. */
function solidArrow(tail: Point, tip: Point, size: Px): Trace {
  const length = Math.hypot(tip.x - tail.x, tip.y - tail.y) || 1;
  const [ux, uy] = [(tip.x - tail.x) / length, (tip.y - tail.y) / length];
  const at = (back: Px, side: Px) => ({
    x: tip.x - ux * back - uy * side,
    y: tip.y - uy * back + ux * side,
  });
  const sideOf = (side: 1 | -1) =>
    ARROW.map(({ x, y }) => at(x === 1 ? length : x * size, side * y * size));
  return corners([...sideOf(1), tip, ...sideOf(-1).toReversed()], true);
}

/** A thick arrow; the longer, the larger its head. */
export const arrowMarker = toolOf(2, (sketch, [tail, tip]) => {
  const length = Math.hypot(tip.x - tail.x, tip.y - tail.y);
  const size = Math.min(Math.max(length * 0.4, 12), 32);
  sketch.body(solidArrow(tail, tip, size), sketch.colour, { width: 1 });
});

const SIZE: Px = 20;
const GAP: Px = 3;

/** Points at its candle, in the colour of the price's way. */
const arrow = (x: number, y: number, colour?: 'longColor' | 'shortColor'): Tool =>
  toolOf(
    1,
    (sketch, [spot]) => {
      const at = (distance: Px) => ({ x: spot.x - x * distance, y: spot.y - y * distance });
      sketch.body(solidArrow(at(SIZE + GAP), at(GAP), SIZE), sketch.colour, { width: 1 });
    },
    { style: ({ config }: Scene) => (colour ? { colour: config.setting[colour] } : {}) },
  );

export const arrowUp = arrow(0, -1, 'longColor');
export const arrowDown = arrow(0, 1, 'shortColor');
export const arrowLeft = arrow(-1, 0);
export const arrowRight = arrow(1, 0);
