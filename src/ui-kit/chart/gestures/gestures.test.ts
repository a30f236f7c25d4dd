/*
 * Checks the numeric side of the gestures: release speed, fling duration, curve values and wheel
 * steps, mostly by calling the functions directly with fixed numbers. The crosshair test instead
 * drives a touch handler through a sequence of pointer calls on a test chart. Times are passed in
 * as arguments, so no test has to wait.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import type { ChartView } from '../ChartView';
import { randomCandles } from '../testing/randomCandles';
import { testChart } from '../testing/testChart';
import { curveFromName } from './curves';
import { flingDuration } from './Fling';
import { wheelZoomStep } from './MouseGestures';
import { TouchGestures } from './TouchGestures';
import { VelocityTracker } from './VelocityTracker';

// In the second case the samples at 0 and 100 ms have expired by 200 ms, as an age of exactly 100
// no longer counts. That leaves 5 pixels in 50 ms, or 100 per second.
test.each([
  ['moves steadily', [0, 10, 20, 30, 40], [0, 10, 20, 30, 40], 45, 1000],
  ['slows down, by its last movements', [0, 80, 90, 95], [0, 100, 150, 200], 200, 100],
  ['rests before it is lifted', [0, 100], [0, 20], 200, 0],
  ['only touches the screen', [50], [0], 10, 0],
])('measures the speed of a finger that %s', (_, positions, times, end, velocity) => {
  const tracker = new VelocityTracker();
  for (const [index, x] of positions.entries()) tracker.add(x, times[index] ?? 0);
  expect(tracker.velocityAt(end)).toBe(velocity);
});

test.each([
  [1, 0],
  [-1000, 553],
  [50_000, 800],
])('a fling of %i pixels per second lasts %i ms', (velocity, duration) => {
  expect(flingDuration(800, velocity)).toBe(duration);
});

test('moves the crosshair without a jump when a second finger moves first', () => {
  vi.stubGlobal('cancelAnimationFrame', () => {});
  onTestFinished(() => void vi.unstubAllGlobals());
  const chart = testChart(randomCandles({ count: 100 }));
  chart.viewport.showCross({ x: 100, y: 100 });
  // The cast supplies only the chart, so this test breaks if the gestures read anything else from
  // the view here.
  const gestures = new TouchGestures({ chart } as ChartView);
  gestures.down(1, { x: 50, y: 50 });
  gestures.down(2, { x: 250, y: 50 });
  gestures.move(2, { x: 253, y: 50 }, 0);
  expect(chart.viewport.cross).toEqual({ x: 100, y: 100 });
  gestures.move(2, { x: 270, y: 50 }, 10);
  // The finger has moved 20 pixels in all, but the crosshair follows by 12.
  expect(chart.viewport.cross).toEqual({ x: 112, y: 100 });
});

test('provides curves from 0 to 1, and a decelerating one for an unknown name', () => {
  for (const name of [
    'linear',
    'easeInOut',
    'elasticIn',
    'elasticInOut',
    'bounceOut',
    'slowMiddle',
  ])
    expect([0, 1].map(curveFromName(name))).toEqual([0, 1]);
  // Names are case-sensitive: `linear` would give 0.5, while the fallback gives 1 - 0.5 ** 2.
  expect(curveFromName('Linear')(0.5)).toBe(0.75);
  expect(curveFromName('easeInOut')(0.5)).toBeCloseTo(0.5, 2);
});

test('widens the candles by less than a pixel, even on a large turn of the wheel', () => {
  expect(wheelZoomStep(100, 8)).toBeCloseTo(0.705, 3);
  expect(wheelZoomStep(-4, 8)).toBeCloseTo(-0.523, 3);
});
