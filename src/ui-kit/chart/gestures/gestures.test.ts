import { expect, onTestFinished, test, vi } from 'vitest';
import type { ChartView } from '../ChartView';
import { randomCandles } from '../testing/randomCandles';
import { testChart } from '../testing/testChart';
import { curveFromName } from './curves';
import { flingDuration } from './Fling';
import { wheelStep } from './MouseGestures';
import { TouchGestures } from './TouchGestures';
import { Trail } from './Trail';

test.each([
  ['a steady finger', [0, 10, 20, 30, 40], [0, 10, 20, 30, 40], 45, 1000],
  ['one that slows down counts by its last moments', [0, 80, 90, 95], [0, 100, 150, 200], 200, 100],
  ['one that rests before it lifts', [0, 100], [0, 20], 200, 0],
  ['one that was only put down', [50], [0], 10, 0],
])('%s', (_, places, times, end, velocity) => {
  const trail = new Trail();
  for (const [index, x] of places.entries()) trail.add(x, times[index] ?? 0);
  expect(trail.velocityAt(end)).toBe(velocity);
});

test.each([
  [1, 0],
  [-1000, 553],
  [50_000, 800],
])('a fling of %i pixels a second takes %i ms', (velocity, duration) => {
  expect(flingDuration(800, velocity)).toBe(duration);
});

test('the cross-hair follows a second finger that moves first, without a leap', () => {
  vi.stubGlobal('cancelAnimationFrame', () => {});
  onTestFinished(() => void vi.unstubAllGlobals());
  const chart = testChart(randomCandles({ count: 100 }));
  chart.view.showCross({ x: 100, y: 100 });
  const gestures = new TouchGestures({ chart } as ChartView);
  gestures.down(1, { x: 50, y: 50 });
  gestures.down(2, { x: 250, y: 50 });
  gestures.move(2, { x: 253, y: 50 }, 0);
  expect(chart.view.cross).toEqual({ x: 100, y: 100 });
  gestures.move(2, { x: 270, y: 50 }, 10);
  expect(chart.view.cross).toEqual({ x: 112, y: 100 });
});

test('curves lead from 0 to 1, unknown ones by slowing down', () => {
  for (const name of [
    'linear',
    'easeInOut',
    'elasticIn',
    'elasticInOut',
    'bounceOut',
    'slowMiddle',
  ])
    expect([0, 1].map(curveFromName(name))).toEqual([0, 1]);
  expect(curveFromName('Linear')(0.5)).toBe(0.75);
  expect(curveFromName('easeInOut')(0.5)).toBeCloseTo(0.5, 2);
});

test('a large turn of the wheel widens the candles by less than a pixel', () => {
  expect(wheelStep(100, 8)).toBeCloseTo(0.705, 3);
  expect(wheelStep(-4, 8)).toBeCloseTo(-0.523, 3);
});
