import { SeriesCurve } from '../LineChart/SeriesCurve';

/** Margin in pixels, so that the line and the dot at its end aren't cut off. */
const INSET = 3;
/** Free space above and below the line, as a fraction of the line's height. */
const PADDING = 0.15;

interface SparklineProps {
  /** Values at equal time intervals. */
  values: readonly number[];
  /**
   * Whether the values are gains and losses. They then have the colours for rise and fall, above
   * and below zero.
   */
  signed?: boolean;
  width?: number;
  height?: number;
  /** Sets the colour of a price line, such as `text-rise`. */
  className?: string;
}

/**
 * Small chart of a price or a yield, for rows of a list. Hidden from screen readers, which read the
 * number beside it.
 */
export function Sparkline({
  values: allValues,
  signed = false,
  width = 80,
  height = 28,
  className = '',
}: SparklineProps) {
  const values = allValues.filter((value) => Number.isFinite(value) && (signed || value > 0));
  const [low, high] = [Math.min(...values), Math.max(...values)];
  const padding = (high - low) * PADDING || 1;
  const step = (width - 2 * INSET) / (values.length - 1);
  const yOf = (value: number) =>
    INSET + ((high + padding - value) / (high - low + 2 * padding)) * (height - 2 * INSET);
  const points = values.map((value, index) => ({ x: INSET + index * step, y: yOf(value) }));
  const [first, last] = [points[0], points.at(-1)];
  return (
    <svg
      aria-hidden="true"
      width={width}
      height={height}
      className={`shrink-0 overflow-clip ${className}`}
    >
      {first && last && first !== last && (
        <>
          <SeriesCurve
            points={points}
            height={height}
            zero={signed ? yOf(0) : undefined}
            filled
            strokeWidth={1.25}
          />
          {!signed && (
            <>
              <path
                d={`M${first.x} ${first.y}H${last.x}`}
                strokeWidth={0.6}
                strokeDasharray="2 3"
                className="stroke-(--text-color-hint)"
              />
              <circle cx={last.x} cy={last.y} r={1.5} fill="currentColor" />
            </>
          )}
        </>
      )}
    </svg>
  );
}
