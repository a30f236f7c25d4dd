/*
 * Checks both ways in which an order reaches the screen: with the interval when values change, and
 * immediately when the sort function is replaced.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useThrottledOrder } from './useThrottledOrder';

beforeEach(() => {
  // The interval and the touch pause must run on the same fake clock. `setTimeout` is left out, so
  // the first update isn't tied to it.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

function touch(kind: 'touchstart' | 'touchend') {
  const finger = new Touch({ identifier: 1, target: document.body });
  // The hook looks at the number of remaining touches, so lifting the finger is an event with an
  // empty list.
  const touches = kind === 'touchstart' ? [finger] : [];
  document.body.dispatchEvent(new TouchEvent(kind, { touches, bubbles: true }));
}

test('reorders rows at most every 800 ms, and never while the user touches the screen', async () => {
  let items = ['BTC', 'ETH'];
  // Reads the variable anew on each call, so its identity stays constant while its result changes.
  const order = () => items;
  const { result, act } = await renderHook(() => useThrottledOrder(order));
  const after = (time: number) => act(() => vi.advanceTimersByTime(time));

  items = ['ETH', 'BTC'];
  await after(700);
  expect(result.current).toEqual(['BTC', 'ETH']);
  await after(100);
  expect(result.current).toEqual(['ETH', 'BTC']);

  items = ['BTC', 'ETH'];
  touch('touchstart');
  // Spans several ticks, all of them skipped because the finger is still down.
  await after(5000);
  expect(result.current).toEqual(['ETH', 'BTC']);
  touch('touchend');
  await after(200);
  expect(result.current).toEqual(['ETH', 'BTC']);
  // Reaches the tick at 6400, which is 600 ms after the release at 5800 and so no longer held
  // back.
  await after(800);
  expect(result.current).toEqual(['BTC', 'ETH']);
});

test('applies a new sort order immediately', async () => {
  // The default parameter supplies the first order, as the initial render passes no props.
  const { result, rerender } = await renderHook((order: () => readonly string[] = () => ['BTC']) =>
    useThrottledOrder(order),
  );
  await rerender(() => ['ETH', 'BTC']);
  expect(result.current).toEqual(['ETH', 'BTC']);
});
