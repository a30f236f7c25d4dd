/*
 * Checks that turning a growing chart back takes only as long as the way it has already gone.
 * Frames become 10 ms timers, so advancing the fake clock drives the glide without a browser.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ChartController } from '@/ui-kit/chart';
import { ChartHeight } from './ChartHeight';

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  vi.stubGlobal('requestAnimationFrame', (step: (now: number) => void) =>
    setTimeout(() => step(performance.now()), 10),
  );
  // Has to come after useFakeTimers, because clearTimeout is read here and the real one couldn't
  // cancel a fake timer.
  vi.stubGlobal('cancelAnimationFrame', clearTimeout);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** How long a change takes that is turned back after so many milliseconds. */
function timeBack(after: number) {
  const state = { mainHeight: 300 };
  const chart = {
    usualHeight: 300,
    state: { getState: () => state },
    setPassingHeight(height: number | null) {
      state.mainHeight = height ?? 300;
    },
  };
  const height = new ChartHeight(chart as unknown as ChartController);
  height.enlargeTo(600);
  vi.advanceTimersByTime(after);
  height.restore();
  const start = performance.now();
  while (height.isGliding) vi.advanceTimersByTime(10);
  expect(state.mainHeight).toBe(300);
  return performance.now() - start;
}

// After 130 ms, 130 / 260 = 0.5 of the way is done, so going back takes 130 ms. After 20 ms it
// would be 20, which the lower limit raises to 90.
test.each([
  ['when it has ended', 400, 260],
  ['half-way', 130, 130],
  ['at once', 20, 90],
])('a chart that is turned back %s needs the rest of the time only', (_, after, expected) => {
  expect(Math.abs(timeBack(after) - expected)).toBeLessThan(30);
});
