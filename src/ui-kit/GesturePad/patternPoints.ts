export interface Position {
  readonly x: number;
  readonly y: number;
}

/** The pad is drawn in its own units, as wide as on the phone that it was made for. */
export const PAD_SIZE = 325;
export const POINT_RADIUS = 35;

const STEP = (PAD_SIZE - 2 * POINT_RADIUS) / 2;

/** Row by row from the top left. */
export const POINTS: readonly Position[] = Array.from({ length: 9 }, (_, index) => ({
  x: POINT_RADIUS + (index % 3) * STEP,
  y: POINT_RADIUS + Math.floor(index / 3) * STEP,
}));

/** The point under a finger; -1 between them. */
export const pointAt = ({ x, y }: Position): number =>
  POINTS.findIndex((point) => Math.hypot(point.x - x, point.y - y) < POINT_RADIUS);
