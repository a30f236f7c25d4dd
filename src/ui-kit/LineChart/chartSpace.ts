import type { AxisScale } from './axisScale';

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
