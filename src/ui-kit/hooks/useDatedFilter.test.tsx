import { afterEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { type DateRange, endOfDay, formatDate } from '@/lib/dates';
import { useDatedFilter } from './useDatedFilter';

afterEach(() => {
  vi.useRealTimers();
});

const may = (day: number) => new Date(2026, 4, day);

test.each([
  ['that ends today goes on tomorrow', 20, '2026-05-21 23:59:59'],
  ['that ended before stays', 19, '2026-05-19 23:59:59'],
])('a range %s', async (_, last, end) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'], now: may(20) });
  const range: DateRange = { start: may(1), end: endOfDay(may(last)) };
  const { result, act } = await renderHook(() => useDatedFilter(() => range));
  vi.setSystemTime(may(21));
  await act(() => void vi.advanceTimersByTime(1000));
  expect(formatDate(result.current[0].end)).toBe(end);
  expect(result.current[0].start).toEqual(may(1));
});
