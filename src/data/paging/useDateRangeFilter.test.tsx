import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { type DateRange, endOfDay, formatDate } from '@/lib/dates';
import { setServerTime } from '@/net/http';
import { resetKvStore } from '@/platform/storage';
import { useDateRangeFilter } from '.';

beforeEach(() => resetKvStore());
afterEach(() => {
  vi.useRealTimers();
});

const may = (day: number) => new Date(2026, 4, day);
const passMidnight = () => vi.setSystemTime(may(21));
/** The device's clock is a day behind, and is corrected by the exchange's time. */
const correctClock = () => setServerTime(may(21).getTime());

test.each([
  [
    'extends a date range that ends today when the next day begins',
    20,
    passMidnight,
    '2026-05-21 23:59:59',
  ],
  [
    'keeps the end of a date range that ended before today',
    19,
    passMidnight,
    '2026-05-19 23:59:59',
  ],
  [
    'extends a date range when the time of the exchange corrects the date',
    20,
    correctClock,
    '2026-05-21 23:59:59',
  ],
])('%s', async (_, last, changeDate, end) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'], now: may(20) });
  const range: DateRange = { start: may(1), end: endOfDay(may(last)) };
  const { result, act } = await renderHook(() => useDateRangeFilter(() => range));
  changeDate();
  await act(() => void vi.advanceTimersByTime(1000));
  expect(formatDate(result.current[0].end)).toBe(end);
  expect(result.current[0].start).toEqual(may(1));
});

test('keeps a named filter after its page is closed, and extends it to the current day', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: may(20) });
  const initial = { start: may(1), end: endOfDay(may(20)), states: [] as string[] };
  const open = () => renderHook(() => useDateRangeFilter(() => initial, 'payments of a card'));
  const first = await open();
  await first.act(() => first.result.current[1]({ ...initial, states: ['failed'] }));
  await first.unmount();
  passMidnight();
  const [filter] = (await open()).result.current;
  expect([filter.states, formatDate(filter.end)]).toEqual([['failed'], '2026-05-21 23:59:59']);
});
