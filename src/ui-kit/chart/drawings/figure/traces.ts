import type { Point, Px, Rect } from '../../units';

/** Leads a pen along an outline: on the canvas, or on a path that is tried for touches. */
export type Trace = (path: CanvasPath) => void;

export const corners =
  (points: readonly Point[], isClosed = false): Trace =>
  (path) => {
    const [first] = points;
    if (!first) return;
    path.moveTo(first.x, first.y);
    for (let at = 1; at < points.length; at++) {
      const { x, y } = points[at] as Point;
      path.lineTo(x, y);
    }
    if (isClosed) path.closePath();
  };

export const box = (a: Point, b: Point): Trace =>
  corners([a, { x: b.x, y: a.y }, b, { x: a.x, y: b.y }], true);

/** Angles run clockwise from the right. */
export const oval =
  (centre: Point, radius: Point, start = 0, end = 2 * Math.PI): Trace =>
  (path) => {
    path.moveTo(centre.x + radius.x * Math.cos(start), centre.y + radius.y * Math.sin(start));
    path.ellipse(centre.x, centre.y, radius.x, radius.y, 0, start, end);
  };

export const circle = (centre: Point, radius: Px, start?: number, end?: number): Trace =>
  oval(centre, { x: radius, y: radius }, start, end);

/** A curve that passes through two points on its way, a third and two thirds along it. */
export function curveThrough(from: Point, first: Point, second: Point, to: Point): Trace {
  const pull = (a: number, p: number, q: number, b: number) =>
    (-5 * a + 18 * p - 9 * q + 2 * b) / 6;
  return (path) => {
    path.moveTo(from.x, from.y);
    path.bezierCurveTo(
      pull(from.x, first.x, second.x, to.x),
      pull(from.y, first.y, second.y, to.y),
      pull(to.x, second.x, first.x, from.x),
      pull(to.y, second.y, first.y, from.y),
      to.x,
      to.y,
    );
  };
}

/** A curve that passes through one point half-way along it. */
export const bendThrough =
  (from: Point, middle: Point, to: Point): Trace =>
  (path) => {
    path.moveTo(from.x, from.y);
    const pull = (a: number, m: number, b: number) => 2 * m - (a + b) / 2;
    path.quadraticCurveTo(pull(from.x, middle.x, to.x), pull(from.y, middle.y, to.y), to.x, to.y);
  };

/** A turn is rounded no further than this from its point: the rest is where the finger has been. */
const ROUNDED: Px = 5;

/** Round at each of the points between its ends. */
export const smooth =
  (points: readonly Point[]): Trace =>
  (path) => {
    const [first, ...others] = points;
    if (!first) return;
    path.moveTo(first.x, first.y);
    // A touch without a move leaves a dot.
    if (others.length === 0) path.lineTo(first.x + 0.1, first.y);
    let before = first;
    for (const [at, point] of others.entries()) {
      const next = others[at + 1];
      path.lineTo(...(next ? beside(point, before) : ([point.x, point.y] as const)));
      if (next) path.quadraticCurveTo(point.x, point.y, ...beside(point, next));
      before = point;
    }
  };

/** On the way from one point to the other, half-way at most. */
function beside({ x, y }: Point, other: Point): [Px, Px] {
  const [dx, dy] = [other.x - x, other.y - y];
  const part = Math.min(ROUNDED / (Math.hypot(dx, dy) || 1), 0.5);
  return [x + dx * part, y + dy * part];
}

/** The part of a circle that leads through three points; a straight line if they lie on one. */
export function arcThrough(from: Point, middle: Point, to: Point): Trace {
  const { x: ax, y: ay } = { x: middle.x - from.x, y: middle.y - from.y };
  const { x: bx, y: by } = { x: to.x - from.x, y: to.y - from.y };
  const twist = 2 * (ax * by - ay * bx);
  if (Math.abs(twist) < 1) return corners([from, middle, to]);
  const [a, b] = [ax * ax + ay * ay, bx * bx + by * by];
  const centre = {
    x: from.x + (by * a - ay * b) / twist,
    y: from.y + (ax * b - bx * a) / twist,
  };
  const radius = Math.hypot(centre.x - from.x, centre.y - from.y);
  const angleOf = ({ x, y }: Point) => Math.atan2(y - centre.y, x - centre.x);
  return (path) => {
    path.moveTo(from.x, from.y);
    path.arc(centre.x, centre.y, radius, angleOf(from), angleOf(to), twist < 0);
  };
}

/** Where a line from one point through another has left a place of this size for good. */
export function farBeyond(from: Point, through: Point, { bottom, left, right, top }: Rect): Point {
  const [dx, dy] = [through.x - from.x, through.y - from.y];
  const length = Math.hypot(dx, dy);
  if (length === 0) return through;
  const toMiddle = Math.hypot(through.x - (left + right) / 2, through.y - (top + bottom) / 2);
  const far = (toMiddle + right - left + bottom - top) / length;
  return { x: through.x + dx * far, y: through.y + dy * far };
}

/** Two short lines back from its tip. */
export function arrowHead(from: Point, tip: Point, length: Px, spread: number): Trace {
  const angle = Math.atan2(from.y - tip.y, from.x - tip.x);
  const barb = (turn: number): Point => ({
    x: tip.x + length * Math.cos(angle + turn),
    y: tip.y + length * Math.sin(angle + turn),
  });
  return corners([barb(-spread), tip, barb(spread)]);
}
