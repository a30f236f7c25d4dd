/*
 * Checks both axis functions with ranges that reach their different branches, comparing the whole
 * scale each time.
 */
import { expect, test } from 'vitest';
import { rateScale, worthScale } from './axisScales';

// In the last case, five steps of 7 are reserved below zero and one above, but 7.3 doesn't fit
// into one step, so the maximum becomes 14.
test.each([
  ['only gains', [0, 20], { min: -5, max: 25, step: 5 }],
  ['mostly losses', [-30, 5], { min: -40, max: 8, step: 8 }],
  ['only small losses', [-1.5, 0], { min: -2, max: 5, step: 1 }],
  ['gains that need a second step', [-27, 7.3], { min: -35, max: 14, step: 7 }],
])('always marks zero on the axis for rates: %s', (_, rates, scale) => {
  expect(rateScale(rates)).toEqual(scale);
});

test.each([
  ['a small range', [1000, 1200], { min: 950, max: 1200, step: 50 }],
  ['a range that starts at zero', [0, 1000], { min: 0, max: 1200, step: 240 }],
  ['a single value', [1000, 1000], { min: 1000, max: 1050, step: 10 }],
  ['a range that needs a sixth step', [1000, 1500], { min: 840, max: 1560, step: 120 }],
])('chooses an axis that covers %s', (_, values, scale) => {
  // For 1000 to 1500, the step is 120 and the axis starts at 840. Five steps would end at 1440, so
  // a sixth is added.
  expect(worthScale(values)).toEqual(scale);
});
