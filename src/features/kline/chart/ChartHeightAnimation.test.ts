/*
 * Measures how long a chart takes to get its height back, depending on how far the enlarging had
 * come. A plain object replaces the controller and 10 ms timers replace the frames, so the fake
 * clock runs both animations.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ChartController } from '@/ui-kit/chart';
import { ChartHeightAnimation } from './ChartHeightAnimation';

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  vi.stubGlobal('requestAnimationFrame', (step: (now: number) => void) =>
    setTimeout(() => step(performance.now()), 10),
  );
  vi.stubGlobal('cancelAnimationFrame', clearTimeout);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Enlarges the chart, restores it `after` milliseconds later, and returns how long the restoring
 * takes.
 */
function measureRestoring(after: number) {
  const state = { mainHeight: 300 };
  const chart = {
    savedHeight: 300,
    state: { getState: () => state },
    // Null ends the override, as at the end of a restore, and gives back the saved 300.
    overrideHeight(height: number | null) {
      state.mainHeight = height ?? 300;
    },
  };
  const animation = new ChartHeightAnimation(chart as unknown as ChartController);
  animation.enlargeTo(600);
  vi.advanceTimersByTime(after);
  animation.restore();
  const start = performance.now();
  // The flag is cleared one frame after the last step, so a restore of 130 ms is measured as about
  // 140. The tolerance of 30 ms below leaves room for that.
  while (animation.isAnimating) vi.advanceTimersByTime(10);
  expect(state.mainHeight).toBe(300);
  return performance.now() - start;
}

test.each([
  ['after its end', 400, 260],
  ['halfway', 130, 130],
  ['right after its start', 20, 90],
])(
  'adapts the duration to the remaining distance, if the animation is reversed %s',
  (_, after, expected) => {
    expect(Math.abs(measureRestoring(after) - expected)).toBeLessThan(30);
  },
);
