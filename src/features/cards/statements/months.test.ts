import { expect, test } from 'vitest';
import { everyMonth, presentMonth, windowAround, windowWith } from './months';

test('months without a sum stand between the others, up to the present one', () => {
  const sums = new Map([
    ['2025-11', '5'],
    ['2025-08', '20'],
  ]);
  expect(everyMonth(sums, '2026-01').map(({ month, total }) => [month, total])).toEqual([
    ['2025-08', '20'],
    ['2025-09', null],
    ['2025-10', null],
    ['2025-11', '5'],
    ['2025-12', null],
    ['2026-01', null],
  ]);
  expect(everyMonth(new Map(), '2026-01')).toEqual([{ month: '2026-01', total: null }]);
});

test('the present month is the later one of the exchange and the phone', () => {
  const local = new Date(2026, 0, 1, 0, 30);
  const there = new Date(Date.UTC(2026, 0, 1, 0, 30));
  expect([presentMonth(local), presentMonth(there)]).toEqual(['2026-01', '2026-01']);
});

test.each([
  ['the one before the first', 3, 4, 3, 3],
  ['the one after the last', 7, 4, 3, 5],
  ['one that is shown', 5, 4, 3, 4],
  ['another of five', 2, 4, 5, 2],
])('%s moves the months no further than it must', (_, chosen, first, size, result) => {
  expect(windowWith(chosen, first, size)).toBe(result);
});

test.each([
  [0, 10, 3, 0],
  [4, 10, 3, 3],
  [9, 10, 3, 7],
  [4, 10, 5, 2],
  [1, 2, 3, 0],
])(
  'month %i of %i has others on both sides, as far as there are any',
  (chosen, count, size, first) => {
    expect(windowAround(chosen, count, size)).toBe(first);
  },
);
