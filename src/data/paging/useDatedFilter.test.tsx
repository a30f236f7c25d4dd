import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { type DateRange, endOfDay, formatDate } from '@/lib/dates';
import { setServerTime } from '@/net/http';
import { resetKvStore } from '@/platform/storage';
import { useDatedFilter } from '.';

beforeEach(() => resetKvStore());
afterEach(() => {
  vi.useRealTimers();
});

const may = (day: number) => new Date(2026, 4, day);
const midnight = () => vi.setSystemTime(may(21));
/** The device is a day behind, and hears of it. */
const correction = () => setServerTime(may(21).getTime());

test.each([
  ['that ends today goes on tomorrow', 20, midnight, '2026-05-21 23:59:59'],
  ['that ended before stays', 19, midnight, '2026-05-19 23:59:59'],
  ['follows the days of the exchange', 20, correction, '2026-05-21 23:59:59'],
])('a range %s', async (_, last, happens, end) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'], now: may(20) });
  const range: DateRange = { start: may(1), end: endOfDay(may(last)) };
  const { result, act } = await renderHook(() => useDatedFilter(() => range));
  happens();
  await act(() => void vi.advanceTimersByTime(1000));
  expect(formatDate(result.current[0].end)).toBe(end);
  expect(result.current[0].start).toEqual(may(1));
});

test('one with a name outlives its page, and goes on with the days meanwhile', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: may(20) });
  const usual = { start: may(1), end: endOfDay(may(20)), states: [] as string[] };
  const open = () => renderHook(() => useDatedFilter(() => usual, 'payments of a card'));
  const first = await open();
  await first.act(() => first.result.current[1]({ ...usual, states: ['failed'] }));
  await first.unmount();
  midnight();
  const [filter] = (await open()).result.current;
  expect([filter.states, formatDate(filter.end)]).toEqual([['failed'], '2026-05-21 23:59:59']);
});
