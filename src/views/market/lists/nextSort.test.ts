import { expect, test } from 'vitest';
import { nextSort } from './nextSort';

test('a column goes from the top, from the bottom, to the usual order; another one begins anew', () => {
  const first = nextSort('Price', 'Normal');
  const second = nextSort('Price', first);
  expect([first, second, nextSort('Price', second)]).toEqual([
    'Price_Descending',
    'Price_Ascending',
    'Normal',
  ]);
  expect(nextSort('Rise', second)).toBe('Rise_Descending');
});
