import type { ChartSpace } from './chartSpace';
import { SeriesCurve } from './SeriesCurve';

/** The drawing is stretched over whatever place it has; its lines keep their width. */
const SIDE = 1000;
/** At the usual height. */
const PIXEL = SIDE / 120;

export interface ChartLine {
  readonly name: string;
  /** One for each day. */
  readonly values: readonly number[];
  /** A CSS colour. Without one, gains and losses are drawn in the colours of rise and fall. */
  readonly colour?: string;
  /** Coloured down to the bottom, or to nought where gains and losses have colours. */
  readonly filled?: boolean;
  /** The days that carry a dot, such as the highest and the lowest. */
  readonly dots?: readonly number[];
}

export function ChartLines({ lines, space }: { lines: readonly ChartLine[]; space: ChartSpace }) {
  return (
    <svg
      aria-hidden="true"
      viewBox={`0 0 ${SIDE} ${SIDE}`}
      preserveAspectRatio="none"
      className="absolute inset-0 size-full overflow-visible"
    >
      {lines.map(({ name, values, colour, filled }) => (
        <g key={name} style={{ color: colour }}>
          <SeriesCurve
            points={values.map((value, day) => ({
              x: space.across(day) * SIDE,
              y: space.down(value) * SIDE,
            }))}
            height={SIDE}
            zero={colour ? undefined : space.down(0) * SIDE}
            filled={filled}
            pixel={PIXEL}
          />
        </g>
      ))}
    </svg>
  );
}
