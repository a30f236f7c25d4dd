export interface Position {
  readonly x: number;
  readonly y: number;
}

/** Width and height of the pad in SVG units. */
export const PAD_SIZE = 325;
export const POINT_RADIUS = 35;

const STEP = (PAD_SIZE - 2 * POINT_RADIUS) / 2;

/** Centres of the points, row by row from the top left. */
export const POINTS: readonly Position[] = Array.from({ length: 9 }, (_, index) => ({
  x: POINT_RADIUS + (index % 3) * STEP,
  y: POINT_RADIUS + Math.floor(index / 3) * STEP,
}));

/** Returns the index of the point at this position, or -1 if there is none. */
export const pointAt = ({ x, y }: Position): number =>
  POINTS.findIndex((point) => Math.hypot(point.x - x, point.y - y) < POINT_RADIUS);
