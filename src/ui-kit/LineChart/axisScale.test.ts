/*
 * Checks the scale and its marks together, from values to axis.
 */
import { expect, test } from 'vitest';
import { axisTickValues, niceAxisScale } from './axisScale';

// A single 5 has no range, so the margin is 1: 4 to 6, a fifth of which is the step 0.4.
test.each([
  [[5], [4, 4.4, 4.8, 5.2, 5.6, 6]],
  [
    [-10, 10],
    [-15, -10, -5, 0, 5, 10, 15],
  ],
  [
    [1000, 1187.5],
    [950, 1000, 1050, 1100, 1150, 1200, 1250],
  ],
  [
    [0.0001, 0.0004],
    [0, 0.0001, 0.0002, 0.0003, 0.0004, 0.0005],
  ],
])('finds round axis marks for the values %j', (values, marks) => {
  expect(axisTickValues(niceAxisScale(values))).toEqual(marks);
});
