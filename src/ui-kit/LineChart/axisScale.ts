/** Value axis with a mark at `min`, at `max` and at every `step` in between. */
export interface AxisScale {
  readonly min: number;
  readonly max: number;
  readonly step: number;
}

const ROUND_STEPS = [1, 2, 2.5, 4, 5, 10];

/** Returns the next round number above a fifth of the range. */
function niceAxisStep(low: number, high: number): number {
  const range = Math.abs(high - low);
  if (range === 0) return 1;
  const raw = range / 5;
  const unit = 10 ** Math.floor(Math.log10(raw));
  return unit * (ROUND_STEPS.find((step) => raw / unit <= step) ?? 10);
}

/** Returns an axis that holds all values, with some space above and below. */
export function niceAxisScale(values: readonly number[]): AxisScale {
  const [low, high] = [Math.min(...values), Math.max(...values)];
  const margin = (high - low) * 0.12 || 1;
  const step = niceAxisStep(low - margin, high + margin);
  return {
    min: Math.floor((low - margin) / step) * step,
    max: Math.ceil((high + margin) / step) * step,
    step,
  };
}

/**
 * Returns the marks in ascending order. They are rounded, as sums of fractions such as 0.1 are
 * inexact.
 */
export function axisTickValues({ min, max, step }: AxisScale): number[] {
  const count = Math.round((max - min) / step) + 1;
  return Array.from({ length: count }, (_, index) => Number((min + index * step).toFixed(12)));
}

/** Converts days and values to positions in the chart, as fractions of its width and height. */
export interface DayValueScale {
  /** 0 is the left edge. */
  xOf(day: number): number;
  /** 0 is the top. */
  yOf(value: number): number;
}

export function createDayValueScale(days: number, { min, max }: AxisScale): DayValueScale {
  return {
    xOf: (day) => (days > 1 ? day / (days - 1) : 0.5),
    yOf: (value) => (max - value) / (max - min),
  };
}
