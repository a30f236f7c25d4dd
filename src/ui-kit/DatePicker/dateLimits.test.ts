/*
 * Checks the limits of the date wheels and the ranges built from them, with fixed dates. Most
 * cases share the `spring` limits, which cut off both the first and the last month, so one year
 * shows a shortened start, a full month and a shortened end.
 */
import { expect, test } from 'vitest';
import { type DateRange, endOfDay, formatDate } from '@/lib/dates';
import {
  dateOnWheels,
  daysWithin,
  monthsWithin,
  nearestDate,
  quickRanges,
  withRangeEnd,
  withRangeStart,
} from './dateLimits';

/**
 * Without a time, `Date` would read the text as UTC, and the local day could differ.
 */
const day = (text: string) => new Date(`${text}T00:00:00`);
const formatRange = ({ start, end }: DateRange) => [start, end].map((date) => formatDate(date));

const spring = { earliest: day('2020-03-15'), latest: endOfDay(day('2020-05-10')) };
const decades = { earliest: day('1890-01-01'), latest: day('2026-12-31') };

test('offers only dates within the limits on the wheels', () => {
  expect(monthsWithin(spring, 2020)).toEqual([2, 4]);
  expect(daysWithin(spring, 2020, 2)).toEqual([15, 31]);
  expect(daysWithin(spring, 2020, 3)).toEqual([1, 30]);
  expect(daysWithin(spring, 2020, 4)).toEqual([1, 10]);
  // February is month 1. 1900 is divisible by 100 but not by 400, so it has no 29th.
  expect([2024, 1900, 2000].map((year) => daysWithin(decades, year, 1)[1])).toEqual([29, 28, 29]);
});

// The month is limited before the day: in the third case 11 becomes 4 (May), and only then 24
// becomes 10.
test.each([
  [decades, [2024, 1, 31], '2024-02-29'],
  [decades, [2023, 1, 31], '2023-02-28'],
  [spring, [2020, 11, 24], '2020-05-10'],
  [spring, [2020, 2, 1], '2020-03-15'],
] as const)(
  "replaces a date that doesn't exist or is outside the limits with the nearest valid one: case %#",
  (limits, [year, month, date], result) => {
    expect(formatDate(dateOnWheels(limits, year, month, date), 'yyyy-MM-dd')).toBe(result);
  },
);

test('starts at the nearest limit if the date is outside the limits', () => {
  expect(nearestDate(spring, day('2026-01-01'))).toBe(spring.latest);
  expect(nearestDate(spring, day('2019-12-31'))).toBe(spring.earliest);
  // Later than `latest`, but on the same day. Whole days are compared, so the same object comes
  // back.
  const evening = new Date(2020, 4, 10, 23);
  expect(nearestDate({ ...spring, latest: day('2020-05-10') }, evening)).toBe(evening);
});

const april = { start: day('2020-04-10'), end: endOfDay(day('2020-04-20')) };

// A start on 25 April passes the end, which moves to the 26th. After a start on 10 May, the next
// day would be beyond `latest`, so the range ends at `latest` itself.
test.each([
  [
    withRangeStart(day('2020-04-20'), april, spring),
    ['2020-04-20 00:00:00', '2020-04-20 23:59:59'],
  ],
  [
    withRangeStart(day('2020-04-25'), april, spring),
    ['2020-04-25 00:00:00', '2020-04-26 23:59:59'],
  ],
  [
    withRangeStart(day('2020-05-10'), april, spring),
    ['2020-05-10 00:00:00', '2020-05-10 23:59:59'],
  ],
  [withRangeEnd(day('2020-04-12'), april), ['2020-04-10 00:00:00', '2020-04-12 23:59:59']],
  [withRangeEnd(day('2020-04-02'), april), ['2020-04-02 00:00:00', '2020-04-02 23:59:59']],
])('moves the other end of the range if the new one passes it: case %#', (range, result) => {
  expect(formatRange(range)).toEqual(result);
});

// The longest range would start before 15 March, so it is cut off at `earliest`.
test('ends quick ranges today, and keeps them within the limits', () => {
  const ranges = quickRanges(new Date(2020, 4, 10, 15), spring).map(({ range }) =>
    formatRange(range),
  );
  expect(ranges).toEqual([
    ['2020-05-03 00:00:00', '2020-05-10 23:59:59'],
    ['2020-04-10 00:00:00', '2020-05-10 23:59:59'],
    ['2020-03-15 00:00:00', '2020-05-10 23:59:59'],
  ]);
});
