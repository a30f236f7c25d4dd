import type { Point, Px, Rect } from '../../units';

/**
 * Adds an outline to a path: the current path of the canvas, or a path that is used to detect
 * touches.
 */
export type Trace = (path: CanvasPath) => void;

export const lineThrough =
  (points: readonly Point[], isClosed = false): Trace =>
  (path) => {
    const [first] = points;
    if (!first) return;
    path.moveTo(first.x, first.y);
    for (let index = 1; index < points.length; index++) {
      const { x, y } = points[index] as Point;
      path.lineTo(x, y);
    }
    if (isClosed) path.closePath();
  };

export const box = (a: Point, b: Point): Trace =>
  lineThrough([a, { x: b.x, y: a.y }, b, { x: a.x, y: b.y }], true);

/**
 * Returns the outline of an ellipse or of a part of it. Angles are measured clockwise from the
 * right.
 */
export const oval =
  (centre: Point, radius: Point, start = 0, end = 2 * Math.PI): Trace =>
  (path) => {
    path.moveTo(centre.x + radius.x * Math.cos(start), centre.y + radius.y * Math.sin(start));
    path.ellipse(centre.x, centre.y, radius.x, radius.y, 0, start, end);
  };

export const circle = (centre: Point, radius: Px, start?: number, end?: number): Trace =>
  oval(centre, { x: radius, y: radius }, start, end);

/** Returns a curve through two points, which are at one third and two thirds of its way. */
export function curveThrough(from: Point, first: Point, second: Point, to: Point): Trace {
  const controlPoint = (a: number, p: number, q: number, b: number) =>
    (-5 * a + 18 * p - 9 * q + 2 * b) / 6;
  return (path) => {
    path.moveTo(from.x, from.y);
    path.bezierCurveTo(
      controlPoint(from.x, first.x, second.x, to.x),
      controlPoint(from.y, first.y, second.y, to.y),
      controlPoint(to.x, second.x, first.x, from.x),
      controlPoint(to.y, second.y, first.y, from.y),
      to.x,
      to.y,
    );
  };
}

/** Returns a curve through one point, which is halfway along it. */
export const curveThroughMiddle =
  (from: Point, middle: Point, to: Point): Trace =>
  (path) => {
    path.moveTo(from.x, from.y);
    const controlPoint = (a: number, m: number, b: number) => 2 * m - (a + b) / 2;
    path.quadraticCurveTo(
      controlPoint(from.x, middle.x, to.x),
      controlPoint(from.y, middle.y, to.y),
      to.x,
      to.y,
    );
  };

/**
 * Maximum distance from a point within which the line is rounded. Further away it follows the
 * finger exactly.
 */
const ROUNDING_DISTANCE: Px = 5;

/** Returns a line along the points, with rounded corners. */
export const smoothLine =
  (points: readonly Point[]): Trace =>
  (path) => {
    const [first, ...others] = points;
    if (!first) return;
    path.moveTo(first.x, first.y);
    // A touch without a movement leaves a dot.
    if (others.length === 0) path.lineTo(first.x + 0.1, first.y);
    let previous = first;
    for (const [index, point] of others.entries()) {
      const next = others[index + 1];
      path.lineTo(...(next ? roundingStart(point, previous) : ([point.x, point.y] as const)));
      if (next) path.quadraticCurveTo(point.x, point.y, ...roundingStart(point, next));
      previous = point;
    }
  };

/**
 * Returns where the rounding of a corner begins, on the way to the other point and at most halfway.
 */
function roundingStart({ x, y }: Point, other: Point): [Px, Px] {
  const [dx, dy] = [other.x - x, other.y - y];
  const part = Math.min(ROUNDING_DISTANCE / (Math.hypot(dx, dy) || 1), 0.5);
  return [x + dx * part, y + dy * part];
}

/** Returns the arc through three points, or a straight line if they lie on one. */
export function arcThrough(from: Point, middle: Point, to: Point): Trace {
  const { x: ax, y: ay } = { x: middle.x - from.x, y: middle.y - from.y };
  const { x: bx, y: by } = { x: to.x - from.x, y: to.y - from.y };
  const doubleCrossProduct = 2 * (ax * by - ay * bx);
  if (Math.abs(doubleCrossProduct) < 1) return lineThrough([from, middle, to]);
  const [a, b] = [ax * ax + ay * ay, bx * bx + by * by];
  const centre = {
    x: from.x + (by * a - ay * b) / doubleCrossProduct,
    y: from.y + (ax * b - bx * a) / doubleCrossProduct,
  };
  const radius = Math.hypot(centre.x - from.x, centre.y - from.y);
  const angleOf = ({ x, y }: Point) => Math.atan2(y - centre.y, x - centre.x);
  return (path) => {
    path.moveTo(from.x, from.y);
    path.arc(centre.x, centre.y, radius, angleOf(from), angleOf(to), doubleCrossProduct < 0);
  };
}

/** Extends a line through two points until it is outside the given area. Returns its end. */
export function extendBeyond(
  from: Point,
  through: Point,
  { bottom, left, right, top }: Rect,
): Point {
  const [dx, dy] = [through.x - from.x, through.y - from.y];
  const length = Math.hypot(dx, dy);
  if (length === 0) return through;
  const toMiddle = Math.hypot(through.x - (left + right) / 2, through.y - (top + bottom) / 2);
  const far = (toMiddle + right - left + bottom - top) / length;
  return { x: through.x + dx * far, y: through.y + dy * far };
}

/** Returns the two short lines at the tip of an arrow. */
export function arrowHead(from: Point, tip: Point, length: Px, spread: number): Trace {
  const angle = Math.atan2(from.y - tip.y, from.x - tip.x);
  const barb = (turn: number): Point => ({
    x: tip.x + length * Math.cos(angle + turn),
    y: tip.y + length * Math.sin(angle + turn),
  });
  return lineThrough([barb(-spread), tip, barb(spread)]);
}
