import type { ReactNode } from 'react';
import type { ChartSpace } from './axisScale';
import { ChartDot, SeriesCurve } from './SeriesCurve';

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

interface ChartMarkerProps {
  lines: readonly ChartLine[];
  day: number;
  space: ChartSpace;
  children: ReactNode;
}

/** A line through the day that is touched, and its values on the side that has room. */
export function ChartMarker({ lines, day, space, children }: ChartMarkerProps) {
  const across = space.across(day);
  const beside = (part: number) => `calc(${part * 100}% + 10px)`;
  return (
    <>
      <span
        style={{ left: `${across * 100}%` }}
        className="absolute inset-y-0 border-line-strong border-s border-dashed"
      />
      {lines.map((line) => (
        <ChartDot key={line.name} line={line} day={day} space={space} />
      ))}
      <div
        style={across < 0.5 ? { left: beside(across) } : { right: beside(1 - across) }}
        className="pointer-events-none absolute top-0 z-1 whitespace-nowrap rounded bg-fill-strong px-2 py-1.5 text-secondary"
      >
        {children}
      </div>
    </>
  );
}
