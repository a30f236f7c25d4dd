import { useId } from 'react';
import type { DayValueScale } from './axisScale';
import type { ChartLine } from './ChartLines';

const RISE = 'var(--color-rise)';
const FALL = 'var(--color-fall)';

interface SeriesCurveProps {
  /** Ordered from left to right, in the units of the surrounding SVG. */
  points: readonly Point[];
  height: number;
  /**
   * Vertical position of the value zero. If set, gains have the colour for rise, and losses the
   * colour for fall.
   */
  zero?: number | undefined;
  filled?: boolean | undefined;
  strokeWidth?: number;
  /** Size of a pixel in the units of the surrounding SVG. */
  pixel?: number;
}

/**
 * Smooth curve for one series, with an optional gradient below it. Has the current text colour
 * unless `zero` is set.
 */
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
  const zeroY = zero ?? height;
  // Zero may be outside the drawing, but the filled area must not be.
  const baseY = Math.min(Math.max(zeroY, 0), height);
  const box = { gradientUnits: 'userSpaceOnUse', x1: 0, x2: 0, y1: 0, y2: height } as const;
  // Zero isn't a loss, so the colour changes one pixel below it. A line exactly at zero has the
  // colour for rise.
  const colourChange = Math.min(Math.max((zeroY + pixel) / height, 0), 1);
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
            <stop offset={colourChange} stopColor={RISE} />
            <stop offset={colourChange} stopColor={FALL} />
          </linearGradient>
          <linearGradient id={`${id}area`} {...box}>
            <stop stopColor={RISE} stopOpacity={0.2} />
            <stop offset={colourChange} stopColor={RISE} stopOpacity={0} />
            <stop offset={colourChange} stopColor={FALL} stopOpacity={0} />
            <stop offset={1} stopColor={FALL} stopOpacity={0.2} />
          </linearGradient>
        </>
      )}
      {filled && (
        <path
          d={`${curve}L${last.x} ${baseY}L${first.x} ${baseY}Z`}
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

/**
 * Returns the slope of the curve at each point. The curve is level at peaks, and never goes beyond
 * the points, so it shows no values that don't exist.
 */
function tangentsOf(slopes: readonly number[]): number[] {
  const inner = slopes.slice(1).map((after, index) => {
    const before = slopes[index] ?? 0;
    return before * after > 0 ? 2 / (1 / before + 1 / after) : 0;
  });
  return [slopes[0] ?? 0, ...inner, slopes.at(-1) ?? 0];
}

/**
 * Returns a smooth curve for the `d` attribute of a path. The points must be ordered from left to
 * right.
 */
function smoothPath(points: readonly Point[]): string {
  const pairs = points.slice(1).map((end, index) => [points[index] ?? end, end] as const);
  const tangents = tangentsOf(pairs.map(([start, end]) => (end.y - start.y) / (end.x - start.x)));
  const curves = pairs.map(([start, end], index) => {
    const third = (end.x - start.x) / 3;
    const clamp = (y: number) =>
      Math.min(Math.max(y, Math.min(start.y, end.y)), Math.max(start.y, end.y));
    const firstControlY = clamp(start.y + (tangents[index] ?? 0) * third);
    const secondControlY = clamp(end.y - (tangents[index + 1] ?? 0) * third);
    return `C${formatCoordinate(start.x + third)} ${formatCoordinate(firstControlY)} ${formatCoordinate(end.x - third)} ${formatCoordinate(secondControlY)} ${formatCoordinate(end.x)} ${formatCoordinate(end.y)}`;
  });
  const [start] = points;
  return start
    ? `M${formatCoordinate(start.x)} ${formatCoordinate(start.y)}${curves.join('')}`
    : '';
}

const formatCoordinate = (value: number) => String(Math.round(value * 100) / 100);

interface ChartDotProps {
  line: ChartLine;
  day: number;
  chartScale: DayValueScale;
}

/** Dot that marks the value of a line on one day. */
export function ChartDot({ line: { values, colour }, day, chartScale }: ChartDotProps) {
  const value = values[day];
  if (value === undefined) return null;
  return (
    <span
      style={{
        left: `${chartScale.xOf(day) * 100}%`,
        top: `${chartScale.yOf(value) * 100}%`,
        background: colour ?? (value < 0 ? 'var(--color-fall)' : 'var(--color-rise)'),
      }}
      className="-translate-1/2 absolute size-2 rounded-full ring-(--background-color-surface) ring-2"
    />
  );
}
