import { useId } from 'react';
import { type Point, smoothPath } from './smoothPath';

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
  const ground = zero ?? height;
  const box = { gradientUnits: 'userSpaceOnUse', x1: 0, x2: 0, y1: 0, y2: height } as const;
  // Nought is no loss: a line that lies on it is above the turn as a whole.
  const turn = Math.min(Math.max((ground + pixel) / height, 0), 1);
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
