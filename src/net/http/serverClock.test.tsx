import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { resetKvStore } from '@/platform/storage';
import { serverNowMs, setServerTime, useServerTime } from './serverClock';

const NOON = Date.UTC(2026, 0, 1, 12);

beforeEach(async () => {
  await resetKvStore();
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: NOON });
});
afterEach(() => vi.useRealTimers());

test("uses the exchange's time for countdowns on a device that is 90 seconds behind", async () => {
  expect(serverNowMs()).toBe(NOON);
  setServerTime(NOON + 90_000);
  const { result, act } = await renderHook(useServerTime);
  expect(result.current).toBe(NOON + 90_000);
  await act(() => vi.advanceTimersByTime(2000));
  expect(result.current).toBe(NOON + 92_000);

  setServerTime(null);
  expect(serverNowMs()).toBe(NOON + 2000);
});
