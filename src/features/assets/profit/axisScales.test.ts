import { expect, test } from 'vitest';
import { rateScale, worthScale } from './axisScales';

test.each([
  ['gains', [0, 20], { min: -5, max: 25, step: 5 }],
  ['losses, and a few gains', [-30, 5], { min: -40, max: 8, step: 8 }],
  ['hardly anything', [-1.5, 0], { min: -2, max: 5, step: 1 }],
])('rates have nought among their marks: %s', (_, rates, scale) => {
  expect(rateScale(rates)).toEqual(scale);
});

test.each([
  ['a little', [1000, 1200], { min: 950, max: 1200, step: 50 }],
  ['all there is', [0, 1000], { min: 0, max: 1200, step: 240 }],
  ['nothing', [1000, 1000], { min: 1000, max: 1050, step: 10 }],
  ['more than five steps hold', [1000, 1500], { min: 840, max: 1560, step: 120 }],
])('all values lie on the axis when they differ by %s', (_, values, scale) => {
  expect(worthScale(values)).toEqual(scale);
});
