import { type PointerEvent, type ReactNode, useState } from 'react';
import {
  type AxisScale,
  axisTickValues,
  createDayValueScale,
  type DayValueScale,
} from './axisScale';
import { type ChartLine, ChartLines, ChartMarker } from './ChartLines';
import { ChartDot } from './SeriesCurve';

export interface DayLabel {
  readonly day: number;
  readonly text: string;
}

interface LineChartProps {
  /** Name for screen readers. */
  label: string;
  lines: readonly ChartLine[];
  scale: AxisScale;
  formatValue: (value: number) => string;
  /** Labels below the chart. Days are counted from 0. */
  dayLabels: readonly DayLabel[];
  /** Returns the text that is shown beside the touched day. */
  tooltip: (day: number) => ReactNode;
  /** Height in pixels, including the labels below. */
  height?: number;
}

/** Chart with a few lines over days or months. A touch shows the values of one day. */
export function LineChart({
  label,
  lines,
  scale,
  formatValue,
  dayLabels,
  tooltip,
  height = 160,
}: LineChartProps) {
  const days = Math.max(...lines.map(({ values }) => values.length));
  const chartScale = createDayValueScale(days, scale);
  const ticks = axisTickValues(scale).reverse();
  const [touchedDay, touchHandlers] = useTouchedDay(days);
  return (
    <div
      role="img"
      aria-label={label}
      dir="ltr"
      style={{ height }}
      className="flex gap-2 pt-2 font-medium text-10 text-tertiary tabular-nums"
    >
      <div className="mb-6 flex flex-col items-end justify-between">
        {ticks.map((value) => (
          <span key={value} className="flex h-0 items-center">
            {formatValue(value)}
          </span>
        ))}
      </div>
      <div className="flex min-w-0 flex-1 flex-col">
        <div
          className="relative flex flex-1 touch-pan-y flex-col justify-between"
          {...touchHandlers}
        >
          {ticks.map((value) => (
            <hr
              key={value}
              // Highlights the zero line if there are losses.
              className={value === 0 && scale.min < 0 ? 'border-t-[1.5px]' : 'border-t-[0.5px]'}
            />
          ))}
          <ChartLines lines={lines} chartScale={chartScale} />
          {lines.flatMap((line) =>
            // The line of a single day has no length, so it gets a dot.
            (days === 1 ? [0] : line.dots)?.map((day) => (
              <ChartDot key={`${line.name} ${day}`} line={line} day={day} chartScale={chartScale} />
            )),
          )}
          {touchedDay !== null && (
            <ChartMarker lines={lines} day={touchedDay} chartScale={chartScale}>
              {tooltip(touchedDay)}
            </ChartMarker>
          )}
        </div>
        <DayAxis labels={dayLabels} chartScale={chartScale} />
      </div>
    </div>
  );
}

/** Aligns the first label with the start of the chart, and the last one with its end. */
function DayAxis({
  labels,
  chartScale,
}: {
  labels: readonly DayLabel[];
  chartScale: DayValueScale;
}) {
  return (
    <div className="relative h-6">
      {labels.map(({ day, text }) => {
        const x = `${chartScale.xOf(day) * 100}%`;
        return (
          <span
            key={day}
            style={{ left: x, translate: `-${x}` }}
            className="absolute bottom-0 whitespace-nowrap"
          >
            {text}
          </span>
        );
      })}
    </div>
  );
}

/** Returns the touched day, or null, and the event handlers for the chart. */
function useTouchedDay(days: number) {
  const [touchedDay, setTouched] = useState<number | null>(null);
  const touch = ({ clientX, currentTarget }: PointerEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect();
    const day = Math.round(((clientX - left) / width) * (days - 1));
    setTouched(Math.min(Math.max(day, 0), days - 1));
  };
  const release = () => setTouched(null);
  const handlers = {
    onPointerDown: touch,
    onPointerMove: touch,
    onPointerCancel: release,
    onPointerLeave: release,
  };
  return [touchedDay !== null && touchedDay < days ? touchedDay : null, handlers] as const;
}
