/*
 * Checks the column headers in a real layout, since the scrolling depends on measured positions,
 * and the order of sortings as a pure function.
 */
import { beforeAll, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { initKvStore } from '@/platform/storage';
import { nextSort, SortHeader } from './SortHeader';
import '@/ui-kit/styles.css';

beforeAll(() => initKvStore());

test('scrolls to the first row when the sorting changes, unless it is visible already', async () => {
  const { container, getByRole } = await render(
    <div className="overflow-y-auto" style={{ height: 400 }}>
      <div style={{ height: 100 }} />
      <div className="sticky top-0">
        <SortHeader listKey="rows" />
      </div>
      <div style={{ height: 2000 }} />
    </div>,
  );
  const scroller = container.firstElementChild as Element;
  const sort = () => getByRole('button', { name: '最新价' }).click();
  // With a header of height h, the rows start at 100 + h. Scrolled to 900, the header sticks at 0
  // and hides 800 of them, so the list moves back to 100. At 40 the header isn't stuck yet and
  // hides nothing, so the position stays.
  scroller.scrollTop = 900;
  await sort();
  await expect.poll(() => scroller.scrollTop).toBe(100);
  scroller.scrollTop = 40;
  await sort();
  expect(scroller.scrollTop).toBe(40);
});

test('switches a column from descending to ascending to the default order, and starts another column with descending', () => {
  const first = nextSort('Price', 'Normal');
  const second = nextSort('Price', first);
  expect([first, second, nextSort('Price', second)]).toEqual([
    'Price_Descending',
    'Price_Ascending',
    'Normal',
  ]);
  expect(nextSort('Rise', second)).toBe('Rise_Descending');
});
