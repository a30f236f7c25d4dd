/*
 * Draws the overlay for one day: a dashed vertical line, one dot per chart line and a box with the
 * children. `space` turns the day into a part of the width, which places both the dashed line and
 * the box.
 */
import type { ReactNode } from 'react';
import { ChartDot } from './ChartDot';
import type { ChartLine } from './ChartLines';
import type { ChartSpace } from './chartSpace';

interface ChartMarkerProps {
  lines: readonly ChartLine[];
  day: number;
  space: ChartSpace;
  children: ReactNode;
}

/** A line through the day that is touched, and its values on the side that has room. */
export function ChartMarker({ lines, day, space, children }: ChartMarkerProps) {
  // Between 0 and 1 for a day inside the chart.
  const across = space.across(day);
  // Leaves 10 pixels between line and box. At 0.25 the box gets `left: calc(25% + 10px)`, at 0.75
  // it gets `right: calc(25% + 10px)`, so it extends towards the wider side.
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
