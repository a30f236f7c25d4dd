/*
 * Checks the browse history against real reads and writes of the key-value store: its limit and
 * order, how it treats stored records of odd shape, and how visits fall into days. The store is
 * reset before each test, so no test sees the visits of another.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { resetKvStore, writeStored } from '@/platform/storage';
import { browseHistory, groupByDay, recordBrowse } from './browseHistory';

beforeEach(() => resetKvStore());

const visit = { symbol: 'BTCUSDT', symbolType: 'spot', quote: 'USDT', tag: '' } as const;
const symbols = () => browseHistory().map(({ symbol }) => symbol);

test('keeps the last ten visits, newest first, and only one for each symbol and tag', () => {
  // The history is sorted by time, so the clock is faked and moved on a second per visit to give
  // each its own timestamp.
  vi.useFakeTimers();
  for (let i = 0; i < 12; i++) {
    recordBrowse({ ...visit, symbol: `S${i}` });
    vi.advanceTimersByTime(1000);
  }
  // S2 to S11 are stored by now. S5 only moves to the front, but with another tag it is a visit of
  // its own, an eleventh entry that pushes out S2.
  recordBrowse({ ...visit, symbol: 'S5' });
  recordBrowse({ ...visit, symbol: 'S5', tag: 'defi' });
  expect(symbols()).toEqual(['S5', 'S5', 'S11', 'S10', 'S9', 'S8', 'S7', 'S6', 'S4', 'S3']);
  vi.useRealTimers();
});

test('reads contracts that are stored as 1, and skips invalid records', () => {
  // Only the first entry is valid. 9e15 is an integer, but more than the 8.64e15 milliseconds that
  // a Date can hold.
  const stored = [
    { symbol: 'OLD', symbolType: 1, time: 5 },
    { symbol: '', time: 6 },
    { symbol: 'TEXT', time: 'x' },
    { symbol: 'LATE', time: 9e15 },
    7,
  ];
  writeStored('market_browse_history_key', JSON.stringify(stored));
  expect(browseHistory()).toEqual([
    { symbol: 'OLD', symbolType: 'future', quote: '', tag: '', time: 5 },
  ]);
  writeStored('market_browse_history_key', '{');
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(browseHistory()).toEqual([]);
});

test('groups records by local calendar day', () => {
  const records = [
    [2025, 2, 10, 0, 10],
    [2025, 2, 9, 23, 50],
    [2025, 2, 9, 1, 0],
    [2025, 2, 7, 12, 0],
  ].map(([year = 0, month = 0, ...rest]) => {
    // Built from local parts, as the grouping is by local day; the result is then the same in
    // every time zone. Months count from 0, so 2 is March.
    return { ...visit, time: new Date(year, month, ...(rest as [number])).getTime() };
  });
  const days = groupByDay(records, new Date(2025, 2, 10, 8));
  expect(days.map((day) => [day.day, day.records.length])).toEqual([
    ['today', 1],
    ['yesterday', 2],
    ['2025-03-07', 1],
  ]);
});
