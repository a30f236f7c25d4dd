import type { Column } from '../candles/CandleSeries';
import type { CandleIndex } from '../units';

/** Which part of a column to calculate; `period` values go into each. */
export interface AverageRange {
  readonly period: number;
  readonly from: CandleIndex;
  readonly end: CandleIndex;
  /** Where the source has its first value. */
  readonly first?: CandleIndex;
}

/**
 * Added up anew for each candle: a running sum would drift away from the last digit. As distances
 * from the newest value, so that the mean of equal prices is that price and no digit more.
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

/** Starts from the plain mean of the first `period` values. */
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
