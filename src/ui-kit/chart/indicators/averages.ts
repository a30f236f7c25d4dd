import type { Column } from '../candles/CandleSeries';
import type { CandleIndex } from '../units';

/** Part of a column to be calculated. Each average is based on `period` values. */
export interface AverageRange {
  readonly period: number;
  readonly from: CandleIndex;
  readonly end: CandleIndex;
  /** Index of the first value in the source. */
  readonly first?: CandleIndex;
}

/**
 * Returns the mean of the last `period` values. They are added up again for every candle, because a
 * running sum would accumulate rounding errors. Adding the differences from the newest value keeps
 * the mean of equal prices exact.
 */
function meanUpTo(source: Column, last: CandleIndex, period: number): number {
  const newest = source[last] as number;
  let sum = 0;
  for (let index = last - period + 1; index < last; index++)
    sum += (source[index] as number) - newest;
  return newest + sum / period;
}

export function simpleAverage(source: Column, target: Column, range: AverageRange) {
  const { end, first = 0, from, period } = range;
  for (let index = from; index < end; index++)
    target[index] = index < first + period - 1 ? Number.NaN : meanUpTo(source, index, period);
}

/** Starts with the simple average of the first `period` values. */
export function exponentialAverage(source: Column, target: Column, range: AverageRange) {
  const { end, first = 0, from, period } = range;
  const start = first + period - 1;
  const weight = 2 / (period + 1);
  for (let index = from; index < end; index++) {
    const previous = target[index - 1] as number;
    if (index <= start)
      target[index] = index < start ? Number.NaN : meanUpTo(source, index, period);
    else target[index] = previous + ((source[index] as number) - previous) * weight;
  }
}
