import { useId } from 'react';
import type { ChartSpace } from './axisScale';
import type { ChartLine } from './ChartLines';

const RISE = 'var(--color-rise)';
const FALL = 'var(--color-fall)';

interface SeriesCurveProps {
  /** In the units of the drawing around it, from left to right. */
  points: readonly Point[];
  height: number;
  /** Where nought lies: then gains are drawn in the colour of a rise and losses in that of a fall. */
  zero?: number | undefined;
  filled?: boolean | undefined;
  strokeWidth?: number;
  /** As large as a pixel, in the units of the drawing. */
  pixel?: number;
}

/** One series as a curve with a breath of colour below it, in the colour of the text around it. */
export function SeriesCurve({
  points,
  height,
  zero,
  filled = false,
  strokeWidth = 1.5,
  pixel = 1,
}: SeriesCurveProps) {
  const id = useId();
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last) return null;
  const curve = smoothPath(points);
  const nought = zero ?? height;
  // It may lie outside of the drawing, where no colour belongs.
  const ground = Math.min(Math.max(nought, 0), height);
  const box = { gradientUnits: 'userSpaceOnUse', x1: 0, x2: 0, y1: 0, y2: height } as const;
  // Nought is no loss: a line that lies on it is above the turn as a whole.
  const turn = Math.min(Math.max((nought + pixel) / height, 0), 1);
  return (
    <>
      {zero === undefined ? (
        <linearGradient id={`${id}area`} {...box}>
          <stop stopColor="currentColor" stopOpacity={0.2} />
          <stop offset={1} stopColor="currentColor" stopOpacity={0} />
        </linearGradient>
      ) : (
        <>
          <linearGradient id={`${id}line`} {...box}>
            <stop offset={turn} stopColor={RISE} />
            <stop offset={turn} stopColor={FALL} />
          </linearGradient>
          <linearGradient id={`${id}area`} {...box}>
            <stop stopColor={RISE} stopOpacity={0.2} />
            <stop offset={turn} stopColor={RISE} stopOpacity={0} />
            <stop offset={turn} stopColor={FALL} stopOpacity={0} />
            <stop offset={1} stopColor={FALL} stopOpacity={0.2} />
          </linearGradient>
        </>
      )}
      {filled && (
        <path
          d={`${curve}L${last.x} ${ground}L${first.x} ${ground}Z`}
          fill={`url(#${id}area)`}
          className="transition-[d] duration-150"
        />
      )}
      <path
        d={curve}
        fill="none"
        stroke={zero === undefined ? 'currentColor' : `url(#${id}line)`}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        vectorEffect="non-scaling-stroke"
        className="transition-[d] duration-150"
      />
    </>
  );
}

interface Point {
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
function smoothPath(points: readonly Point[]): string {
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

interface ChartDotProps {
  line: ChartLine;
  day: number;
  space: ChartSpace;
}

/** Marks what a line is worth on one day. */
export function ChartDot({ line: { values, colour }, day, space }: ChartDotProps) {
  const value = values[day];
  if (value === undefined) return null;
  return (
    <span
      style={{
        left: `${space.across(day) * 100}%`,
        top: `${space.down(value) * 100}%`,
        background: colour ?? (value < 0 ? 'var(--color-fall)' : 'var(--color-rise)'),
      }}
      className="-translate-1/2 absolute size-2 rounded-full ring-(--background-color-surface) ring-2"
    />
  );
}
