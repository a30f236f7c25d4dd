/*
 * Drives the hook with a fake clock and synthetic touches to check when a changed order may reach
 * the screen.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { usePacedOrder } from './usePacedOrder';

beforeEach(() => {
  // `setTimeout` stays real, so advancing the clock runs the interval but not the hook's initial
  // update. `Date` is faked because the pause after a touch is measured with it.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

function touch(kind: 'touchstart' | 'touchend') {
  const finger = new Touch({ identifier: 1, target: document.body });
  const touches = kind === 'touchstart' ? [finger] : [];
  document.body.dispatchEvent(new TouchEvent(kind, { touches, bubbles: true }));
}

test('rows change places at most every 800 milliseconds, and never under a finger', async () => {
  let items = ['BTC', 'ETH'];
  // Stays the same function while `items` is reassigned, which is how the hook sees a mere price
  // change.
  const order = () => items;
  const { result, act } = await renderHook(() => usePacedOrder(order));
  const after = (time: number) => act(() => vi.advanceTimersByTime(time));

  items = ['ETH', 'BTC'];
  await after(700);
  expect(result.current).toEqual(['BTC', 'ETH']);
  await after(100);
  expect(result.current).toEqual(['ETH', 'BTC']);

  items = ['BTC', 'ETH'];
  // Comes after the first tick, because the hook adds its touch listeners when a tick first asks
  // for them.
  touch('touchstart');
  await after(5000);
  expect(result.current).toEqual(['ETH', 'BTC']);
  touch('touchend');
  await after(200);
  expect(result.current).toEqual(['ETH', 'BTC']);
  // Ticks fall on multiples of 800. The finger lifts at 5800, and the next tick at 6400 is past
  // the 300 ms allowed for a tap.
  await after(800);
  expect(result.current).toEqual(['BTC', 'ETH']);
});

test('another order of the user takes effect at once', async () => {
  const { result, rerender } = await renderHook((order: () => readonly string[] = () => ['BTC']) =>
    usePacedOrder(order),
  );
  // A new function bypasses the interval, so the clock isn't advanced.
  await rerender(() => ['ETH', 'BTC']);
  expect(result.current).toEqual(['ETH', 'BTC']);
});
