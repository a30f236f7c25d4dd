type Place = readonly [x: number, y: number];

const RADIUS = 1.75;

const dot = ([x, y]: Place) =>
  `M${x - RADIUS} ${y}a${RADIUS} ${RADIUS} 0 1 0 ${2 * RADIUS} 0a${RADIUS} ${RADIUS} 0 1 0 ${-2 * RADIUS} 0`;

/** Ends at the rings around its points. */
function line([x, y]: Place, [toX, toY]: Place) {
  const length = Math.hypot(toX - x, toY - y);
  const [dx, dy] = [((toX - x) * RADIUS) / length, ((toY - y) * RADIUS) / length];
  return `M${x + dx} ${y + dy}L${toX - dx} ${toY - dy}`;
}

/** The points that a tool sets, as rings, and the lines between them. */
export const joinedPoints = (...places: readonly Place[]) =>
  places
    .map((place, at) => {
      const next = places[at + 1];
      return dot(place) + (next ? line(place, next) : '');
    })
    .join('');
