import { type PointerEvent, type ReactNode, useState } from 'react';
import { type AxisScale, axisTickValues, type ChartSpace, chartSpace } from './axisScale';
import { type ChartLine, ChartLines, ChartMarker } from './ChartLines';
import { ChartDot } from './SeriesCurve';

export interface DayLabel {
  readonly day: number;
  readonly text: string;
}

interface LineChartProps {
  /** What it shows, for who can't see it. */
  label: string;
  lines: readonly ChartLine[];
  scale: AxisScale;
  formatValue: (value: number) => string;
  /** The days that are named below the chart, counted from 0. */
  dayLabels: readonly DayLabel[];
  /** What stands beside the day that is touched. */
  tooltip: (day: number) => ReactNode;
  /** With the labels below it. */
  height?: number;
}

/** A few lines over days or months. A finger on it asks for the values of one day. */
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
  const space = chartSpace(days, scale);
  const ticks = axisTickValues(scale).reverse();
  const [touched, touch] = useTouchedDay(days);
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
        <div className="relative flex flex-1 touch-pan-y flex-col justify-between" {...touch}>
          {ticks.map((value) => (
            <hr
              key={value}
              // Where there are losses, nought is the line to look for.
              className={value === 0 && scale.min < 0 ? 'border-t-[1.5px]' : 'border-t-[0.5px]'}
            />
          ))}
          <ChartLines lines={lines} space={space} />
          {lines.flatMap((line) =>
            // A line of one day has no length.
            (days === 1 ? [0] : line.dots)?.map((day) => (
              <ChartDot key={`${line.name} ${day}`} line={line} day={day} space={space} />
            )),
          )}
          {touched !== null && (
            <ChartMarker lines={lines} day={touched} space={space}>
              {tooltip(touched)}
            </ChartMarker>
          )}
        </div>
        <DayAxis labels={dayLabels} space={space} />
      </div>
    </div>
  );
}

/** The first label begins where the chart does, and the last one ends with it. */
function DayAxis({ labels, space }: { labels: readonly DayLabel[]; space: ChartSpace }) {
  return (
    <div className="relative h-6">
      {labels.map(({ day, text }) => {
        const across = `${space.across(day) * 100}%`;
        return (
          <span
            key={day}
            style={{ left: across, translate: `-${across}` }}
            className="absolute bottom-0 whitespace-nowrap"
          >
            {text}
          </span>
        );
      })}
    </div>
  );
}

/** The day under the finger or the mouse, and what the chart listens to. */
function useTouchedDay(days: number) {
  const [touched, setTouched] = useState<number | null>(null);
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
  return [touched !== null && touched < days ? touched : null, handlers] as const;
}
