import { useId } from 'react';
import { type Point, smoothPath } from './smoothPath';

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
  const isSigned = zero !== undefined;
  const ground = zero ?? height;
  const [above, below] = isSigned
    ? ['var(--color-rise)', 'var(--color-fall)']
    : ['currentColor', 'currentColor'];
  // Nought is no loss: a line that lies on it is above the turn as a whole.
  const turn = Math.min(Math.max((ground + pixel) / height, 0), 1);
  const box = { gradientUnits: 'userSpaceOnUse', x1: 0, x2: 0, y1: 0, y2: height } as const;
  return (
    <>
      <defs>
        <linearGradient id={`${id}line`} {...box}>
          <stop offset={turn} stopColor={above} />
          <stop offset={turn} stopColor={below} />
        </linearGradient>
        <linearGradient id={`${id}area`} {...box}>
          <stop stopColor={above} stopOpacity={0.2} />
          <stop offset={turn} stopColor={above} stopOpacity={0} />
          <stop offset={turn} stopColor={below} stopOpacity={0} />
          <stop offset={1} stopColor={below} stopOpacity={isSigned ? 0.2 : 0} />
        </linearGradient>
      </defs>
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
        stroke={isSigned ? `url(#${id}line)` : 'currentColor'}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        vectorEffect="non-scaling-stroke"
        className="transition-[d] duration-150"
      />
    </>
  );
}
