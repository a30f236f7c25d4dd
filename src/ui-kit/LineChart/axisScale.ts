/** A value axis whose marks lie `step` apart, the first at `min` and the last at `max`. */
export interface AxisScale {
  readonly min: number;
  readonly max: number;
  readonly step: number;
}

const STEPS = [1, 2, 2.5, 4, 5, 10];

/** The next round number above a fifth of the range. */
function niceAxisStep(low: number, high: number): number {
  const range = Math.abs(high - low);
  if (range === 0) return 1;
  const raw = range / 5;
  const unit = 10 ** Math.floor(Math.log10(raw));
  return unit * (STEPS.find((step) => raw / unit <= step) ?? 10);
}

/** An axis that holds all values with some room above and below them. */
export function niceAxisScale(values: readonly number[]): AxisScale {
  const [low, high] = [Math.min(...values), Math.max(...values)];
  const room = (high - low) * 0.12 || 1;
  const step = niceAxisStep(low - room, high + room);
  return {
    min: Math.floor((low - room) / step) * step,
    max: Math.ceil((high + room) / step) * step,
    step,
  };
}

/** From the lowest to the highest. Sums of 0.1 drift, so each is rounded. */
export function axisTickValues({ min, max, step }: AxisScale): number[] {
  const count = Math.round((max - min) / step) + 1;
  return Array.from({ length: count }, (_, index) => Number((min + index * step).toFixed(12)));
}

/** Where days and values lie in the chart, as parts of its width and its height. */
export interface ChartSpace {
  /** 0 is the left end. */
  across(day: number): number;
  /** 0 is the top. */
  down(value: number): number;
}

export function chartSpace(days: number, { min, max }: AxisScale): ChartSpace {
  return {
    across: (day) => (days > 1 ? day / (days - 1) : 0.5),
    down: (value) => (max - value) / (max - min),
  };
}
