/*
 * Sets up exponential averages over 5, 10 and 20 candles, each in its own colour.
 */
import { exponentialAverage } from '../averages';
import { movingAverage } from '../movingAverage';
import { INDICATOR_COLOURS } from '../tips';

const { blue, orange, purple } = INDICATOR_COLOURS;

export const ema = movingAverage('ema', exponentialAverage, [
  [5, orange],
  [10, purple],
  [20, blue],
]);
