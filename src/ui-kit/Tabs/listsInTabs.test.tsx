/*
 * Tests that long virtual lists inside tabs keep their own scroll positions, although one scroller
 * outside the tabs moves them all. `Market` puts the tabs into a `PullToRefresh` with a header
 * above them. The test reads the visible rows by their place on the screen, since a position in
 * the scroller alone doesn't show which rows are drawn.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { PullToRefresh } from '../PullToRefresh/PullToRefresh';
import { centrePointOf, drag } from '../testing/drag';
import { VirtualList } from '../VirtualList/VirtualList';
import { TabBar } from './TabBar';
import { TabPages } from './TabPages';
import { Tabs } from './Tabs';
import '../styles.css';

const tabs = ['Hot', 'New'].map((label) => ({ value: label, label }));
/**
 * The numbers 0 to 599. At 50 pixels each, a list is 30,000 pixels high.
 */
const rows = [...Array(600).keys()];

/**
 * Page of 400 pixels, with a header of 200 pixels that scrolls away, sticky tabs of 44 pixels, and
 * rows of 50 pixels.
 */
function Market() {
  const [tab, setTab] = useState('Hot');
  return (
    <main style={{ height: 400 }}>
      <PullToRefresh onRefresh={async () => {}}>
        <header style={{ height: 200 }} />
        <Tabs tabs={tabs} value={tab} onChange={setTab}>
          <div className="sticky top-0 z-1 bg-page">
            <TabBar />
          </div>
          <TabPages>
            {(name) => (
              <VirtualList
                items={rows}
                idOf={(row) => row}
                rowHeight={50}
                renderItem={(row) => (
                  <p style={{ height: 50 }}>
                    {name} {row}
                  </p>
                )}
              />
            )}
          </TabPages>
        </Tabs>
      </PullToRefresh>
    </main>
  );
}

test('keeps the scroll position of each long list, even while the user swipes it into view', async () => {
  const { getByRole, container } = await render(<Market />);
  const scroller = container.querySelector('.pull-scroller') as Element;
  /** Returns the text of the row right below the tabs, at `x`. */
  const rowTextAt = (x: number) =>
    [...container.querySelectorAll('li')].find((row) => {
      const { left, right, top, bottom } = row.getBoundingClientRect();
      // A height of 50 is just below the 44 pixels of the sticky tabs. The right and bottom edges
      // are excluded, so a point on a border belongs to one row only.
      return left <= x && x < right && top <= 50 && 50 < bottom;
    })?.textContent;

  // 200 pixels for the header and 100 rows of 50, which puts row 100 directly below the tabs.
  scroller.scrollTop = 200 + 100 * 50;
  await expect.poll(() => rowTextAt(20)).toBe('Hot 100');
  const middle = getByRole('main').element();
  // The finger moves 230 pixels to the left, so both lists are visible: 'Hot' at 20 pixels and
  // 'New' at 370. The pause leaves time to read them before the swipe ends.
  const swipe = drag([centrePointOf(middle, 150), centrePointOf(middle, -80)], { pause: 500 });
  await expect.poll(() => [rowTextAt(20), rowTextAt(370)]).toEqual(['Hot 100', 'New 0']);
  await swipe;

  // 'New' was never scrolled, so the shared scroller goes to the end of the header, and row 0 has
  // to stay where it was during the swipe.
  await expect.poll(() => scroller.scrollTop).toBe(200);
  expect(rowTextAt(20)).toBe('New 0');

  scroller.scrollTop = 200 + 30 * 50;
  await expect.poll(() => rowTextAt(20)).toBe('New 30');
  await getByRole('tab', { name: 'Hot' }).click();
  await expect.poll(() => rowTextAt(20)).toBe('Hot 100');
});
