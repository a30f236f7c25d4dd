import { expect, test } from 'vitest';
import {
  fillMissingMonths,
  getCurrentMonth,
  windowStartAround,
  windowStartIncluding,
} from './months';

test('fills in months without a total up to the current month', () => {
  const sums = new Map([
    ['2025-11', '5'],
    ['2025-08', '20'],
  ]);
  expect(fillMissingMonths(sums, '2026-01').map(({ month, total }) => [month, total])).toEqual([
    ['2025-08', '20'],
    ['2025-09', null],
    ['2025-10', null],
    ['2025-11', '5'],
    ['2025-12', null],
    ['2026-01', null],
  ]);
  expect(fillMissingMonths(new Map(), '2026-01')).toEqual([{ month: '2026-01', total: null }]);
});

test('uses the later month if the exchange and the phone are in different months', () => {
  const local = new Date(2026, 0, 1, 0, 30);
  const utc = new Date(Date.UTC(2026, 0, 1, 0, 30));
  expect([getCurrentMonth(local), getCurrentMonth(utc)]).toEqual(['2026-01', '2026-01']);
});

test.each([
  ['the month before the first visible one', 3, 4, 3, 3],
  ['the month after the last visible one', 7, 4, 3, 5],
  ['a visible month', 5, 4, 3, 4],
  ['an earlier month while five are visible', 2, 4, 5, 2],
])('scrolls no further than needed when the user chooses %s', (_, chosen, first, size, result) => {
  expect(windowStartIncluding(chosen, first, size)).toBe(result);
});

test.each([
  [0, 10, 3, 0],
  [4, 10, 3, 3],
  [9, 10, 3, 7],
  [4, 10, 5, 2],
  [1, 2, 3, 0],
])(
  'shows months on both sides of month %i of %i, as far as there are any (%i visible)',
  (chosen, count, size, first) => {
    expect(windowStartAround(chosen, count, size)).toBe(first);
  },
);
