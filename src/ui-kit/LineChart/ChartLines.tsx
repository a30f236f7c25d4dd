import type { ReactNode } from 'react';
import type { DayValueScale } from './axisScale';
import { ChartDot, SeriesCurve } from './SeriesCurve';

/**
 * Width and height of the drawing in SVG units. It is stretched to the size of the chart, but the
 * lines keep their width.
 */
const SIDE = 1000;
/** Size of a pixel in SVG units, for a chart of the usual height. */
const PIXEL = SIDE / 120;

export interface ChartLine {
  readonly name: string;
  /** One value per day. */
  readonly values: readonly number[];
  /** CSS colour. If omitted, gains and losses have the colours for rise and fall. */
  readonly colour?: string;
  /**
   * Whether the area below the line is filled. If `colour` is omitted, the area between the line
   * and zero.
   */
  readonly filled?: boolean;
  /** Days that are marked with a dot, such as the highest and the lowest. */
  readonly dots?: readonly number[];
}

export function ChartLines({
  lines,
  chartScale,
}: {
  lines: readonly ChartLine[];
  chartScale: DayValueScale;
}) {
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
              x: chartScale.xOf(day) * SIDE,
              y: chartScale.yOf(value) * SIDE,
            }))}
            height={SIDE}
            zero={colour ? undefined : chartScale.yOf(0) * SIDE}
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
  chartScale: DayValueScale;
  children: ReactNode;
}

/** Vertical line at the touched day. The values of that day are on the side with more space. */
export function ChartMarker({ lines, day, chartScale, children }: ChartMarkerProps) {
  const x = chartScale.xOf(day);
  const beside = (part: number) => `calc(${part * 100}% + 10px)`;
  return (
    <>
      <span
        style={{ left: `${x * 100}%` }}
        className="absolute inset-y-0 border-line-strong border-s border-dashed"
      />
      {lines.map((line) => (
        <ChartDot key={line.name} line={line} day={day} chartScale={chartScale} />
      ))}
      <div
        style={x < 0.5 ? { left: beside(x) } : { right: beside(1 - x) }}
        className="pointer-events-none absolute top-0 z-1 whitespace-nowrap rounded bg-fill-strong px-2 py-1.5 text-secondary"
      >
        {children}
      </div>
    </>
  );
}
