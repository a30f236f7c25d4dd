import { SeriesCurve } from '../LineChart/SeriesCurve';

/** Room for the line and the dot at its end. */
const INSET = 3;
/** Free space above and below the line, as a part of its height. */
const AIR = 0.15;

interface SparklineProps {
  /** At equal distances in time. */
  values: readonly number[];
  /** Gains and losses around nought, in the colours of rise and fall. */
  signed?: boolean;
  width?: number;
  height?: number;
  /** Gives a price line its colour: `text-rise`. */
  className?: string;
}

/** The way that a price or a yield has gone, in a row of a list. The number beside it says it in words. */
export function Sparkline({
  values: given,
  signed = false,
  width = 80,
  height = 28,
  className = '',
}: SparklineProps) {
  const values = given.filter((value) => Number.isFinite(value) && (signed || value > 0));
  const [low, high] = [Math.min(...values), Math.max(...values)];
  const room = (high - low) * AIR || 1;
  const step = (width - 2 * INSET) / (values.length - 1);
  const down = (value: number) =>
    INSET + ((high + room - value) / (high - low + 2 * room)) * (height - 2 * INSET);
  const points = values.map((value, index) => ({ x: INSET + index * step, y: down(value) }));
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
            zero={signed ? down(0) : undefined}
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
