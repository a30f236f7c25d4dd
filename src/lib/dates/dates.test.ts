import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  addMonthsClamped,
  countdownParts,
  daysInMonth,
  endOfDay,
  formatCountdownHms,
  formatDate,
  formatEpochMs,
  lastMonths,
  parseDateTime,
  timeForExchange,
} from '.';

beforeEach(() => {
  vi.stubEnv('TZ', 'Asia/Kolkata');
});
afterEach(() => {
  vi.unstubAllEnvs();
});

test.each([
  [Date.UTC(2026, 2, 5, 1, 38, 9), undefined, '2026-03-05 07:08:09'],
  [Date.UTC(2026, 11, 31, 20, 0, 0), 'yyyy/MM/dd HH:mm', '2027/01/01 01:30'],
  [new Date(Date.UTC(2026, 2, 5)), 'MM-dd TT', '03-05 +05'],
  [null, 'yyyy-MM', '--'],
  [0, undefined, '--'],
  [8.64e15 + 1, undefined, '--'],
])('formats %s with the pattern %s as %s', (time, pattern, expected) => {
  expect(formatDate(time, pattern)).toBe(expected);
});

test.each([
  [Date.UTC(2026, 2, 5, 1, 38, 9), '2026-03-05 07:08:09'],
  [1_772_674_689, '--'],
  [0, '--'],
  [null, '--'],
])('formats %s milliseconds as %s', (time, expected) => expect(formatEpochMs(time)).toBe(expected));

test.each([
  // A date without a time starts at local midnight. With midnight in UTC, it would be the previous
  // day in America.
  ['2026-03-05', Date.UTC(2026, 2, 4, 18, 30)],
  [' 2026-03-05 07:08:09', Date.UTC(2026, 2, 5, 1, 38, 9)],
  ['2026-03-05T07:08:09Z', Date.UTC(2026, 2, 5, 7, 8, 9)],
  ['7', Number.NaN],
  ['', Number.NaN],
])('parses %j as %i', (text, time) => expect(parseDateTime(text)).toBe(time));

test('formats local times for requests with leading zeros', () => {
  expect(timeForExchange(new Date(2026, 2, 5, 7, 8, 9))).toBe('2026-03-05 07:08:09');
});

test('shows a negative UTC offset west of Greenwich', () => {
  vi.stubEnv('TZ', 'America/Sao_Paulo');
  expect(formatDate(new Date(2026, 5, 1), 'TT')).toBe('-03');
});

test.each([
  ['2026-08-31', -6, '2026-02-28'],
  ['2024-08-31', -6, '2024-02-29'],
  ['2026-01-31', -2, '2025-11-30'],
  ['2026-12-15', 1, '2027-01-15'],
])('moves %s by %i months to %s', (from, months, to) => {
  const moved = addMonthsClamped(new Date(`${from}T10:20:30`), months);
  expect(formatDate(moved)).toBe(`${to} 10:20:30`);
});

test('includes the whole first and last day in a filter range', () => {
  const { start, end } = lastMonths(6, new Date(2026, 7, 31, 15, 30));
  expect([start, end].map((date) => formatDate(date))).toEqual([
    '2026-02-28 00:00:00',
    '2026-08-31 23:59:59',
  ]);
});

test('ends the day with the second 23:59 where clocks are set back at midnight', () => {
  vi.stubEnv('TZ', 'Africa/Cairo');
  expect(endOfDay(new Date(2027, 9, 28)).toISOString()).toBe('2027-10-28T21:59:59.999Z');
});

test('gives February 29 days in a leap year', () => {
  expect(
    [new Date(2023, 1, 28), new Date(2024, 1, 1), new Date(2024, 11, 31)].map(daysInMonth),
  ).toEqual([28, 29, 31]);
});

test('splits a countdown into whole units, and stops at 0', () => {
  const remainingMs = (((100 * 24 + 2) * 60 + 3) * 60 + 4) * 1000 + 999;
  expect(countdownParts(remainingMs)).toEqual({ days: 100, hours: 2, minutes: 3, seconds: 4 });
  expect(formatCountdownHms(remainingMs)).toBe('2402:03:04');
  expect(formatCountdownHms(-1)).toBe('00:00:00');
});
