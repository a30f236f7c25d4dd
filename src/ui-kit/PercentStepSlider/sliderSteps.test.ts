import { expect, test } from 'vitest';
import { draggedValue, tappedValue } from './sliderSteps';

const share = { min: 0, max: 100, stops: [0, 25, 50, 75, 100] };

test.each([
  [60, 50],
  [62.5, 75],
  [3, 0],
  [100, 100],
])('a tap at %f selects %i', (position, mark) => {
  expect(tappedValue(share, position)).toBe(mark);
});

test.each([
  [46, 46],
  [48.4, 50],
  [51.9, 50],
  [63.3, 63],
])('a drag to %f selects %i', (position, value) => {
  expect(draggedValue(share, position)).toBe(value);
});

test.each([
  share,
  { min: 1, max: 125, stops: [1, 25, 50, 75, 100, 125] },
  { min: 0, max: 30, stops: [0, 10, 20, 30] },
  { min: 1, max: 3, stops: [1, 2, 3] },
  { min: 250, max: 800, stops: [] },
])('passes every value once on a drag from $min to $max', (scale) => {
  const passed: number[] = [];
  for (let step = 0; step <= 4000; step++) {
    const value = draggedValue(scale, scale.min + ((scale.max - scale.min) * step) / 4000);
    if (value !== passed.at(-1)) passed.push(value);
  }
  const allValues = Array.from(
    { length: scale.max - scale.min + 1 },
    (_, index) => scale.min + index,
  );
  expect(passed).toEqual(allValues);
});
