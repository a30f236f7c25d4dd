type Point = readonly [x: number, y: number];

const RADIUS = 1.75;

const ring = ([x, y]: Point) =>
  `M${x - RADIUS} ${y}a${RADIUS} ${RADIUS} 0 1 0 ${2 * RADIUS} 0a${RADIUS} ${RADIUS} 0 1 0 ${-2 * RADIUS} 0`;

/** Returns the path of a line between two points, without the parts inside their rings. */
function line([x, y]: Point, [toX, toY]: Point) {
  const length = Math.hypot(toX - x, toY - y);
  const [dx, dy] = [((toX - x) * RADIUS) / length, ((toY - y) * RADIUS) / length];
  return `M${x + dx} ${y + dy}L${toX - dx} ${toY - dy}`;
}

/** Returns an SVG path: a ring for each point that the tool sets, and lines between them. */
export const connectedPointsPath = (...points: readonly Point[]) =>
  points
    .map((point, index) => {
      const next = points[index + 1];
      return ring(point) + (next ? line(point, next) : '');
    })
    .join('');
