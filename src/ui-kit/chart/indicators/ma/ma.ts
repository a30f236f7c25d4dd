/*
 * Sets up simple averages over 5, 10 and 20 candles, each in its own colour.
 */
import { simpleAverage } from '../averages';
import { movingAverage } from '../movingAverage';
import { INDICATOR_COLOURS } from '../tips';

const { blue, green, red } = INDICATOR_COLOURS;

export const ma = movingAverage('ma', simpleAverage, [
  [5, blue],
  [10, red],
  [20, green],
]);
