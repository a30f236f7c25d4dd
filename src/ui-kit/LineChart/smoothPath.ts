export interface Point {
  readonly x: number;
  readonly y: number;
}

/** Between two rising points it never dips, and at a peak it lies level: no value is invented. */
function tangentsOf(slopes: readonly number[]): number[] {
  const inner = slopes.slice(1).map((after, index) => {
    const before = slopes[index] ?? 0;
    return before * after > 0 ? 2 / (1 / before + 1 / after) : 0;
  });
  return [slopes[0] ?? 0, ...inner, slopes.at(-1) ?? 0];
}

/** A curve through points that lie from left to right, for the `d` of a path. */
export function smoothPath(points: readonly Point[]): string {
  const pairs = points.slice(1).map((end, index) => [points[index] ?? end, end] as const);
  const tangents = tangentsOf(pairs.map(([start, end]) => (end.y - start.y) / (end.x - start.x)));
  const curves = pairs.map(([start, end], index) => {
    const third = (end.x - start.x) / 3;
    const within = (y: number) =>
      Math.min(Math.max(y, Math.min(start.y, end.y)), Math.max(start.y, end.y));
    const first = within(start.y + (tangents[index] ?? 0) * third);
    const second = within(end.y - (tangents[index + 1] ?? 0) * third);
    return `C${text(start.x + third)} ${text(first)} ${text(end.x - third)} ${text(second)} ${text(end.x)} ${text(end.y)}`;
  });
  const [start] = points;
  return start ? `M${text(start.x)} ${text(start.y)}${curves.join('')}` : '';
}

const text = (value: number) => String(Math.round(value * 100) / 100);
