import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { VirtualList } from './VirtualList';
import '../styles.css';

const coins = Array.from({ length: 600 }, (_, index) => `Coin ${index}`);

/**
 * Page of 400 pixels, with a header and a list. The rows are 50 pixels high, and not 30 as
 * estimated with `rowHeight`.
 */
const screen = (items: readonly string[], headerHeight = 100) => (
  <main style={{ height: 400, overflowY: 'auto' }}>
    <header style={{ height: headerHeight }} />
    <VirtualList
      items={items}
      idOf={String}
      rowHeight={30}
      animatesMoves
      renderItem={(coin) => <p style={{ height: 50 }}>{coin}</p>}
    />
  </main>
);

test('animates rows to their new places when their order changes', async () => {
  const { getByText, rerender } = await render(screen(coins));
  const top = () => getByText('Coin 0', { exact: true }).element().getBoundingClientRect().top;
  await expect.poll(top).toBe(100);
  await rerender(screen([...coins.slice(1, 4), 'Coin 0', ...coins.slice(4)]));
  expect(top()).toBeLessThan(250);
  await expect.poll(top).toBe(250);
});

test('keeps the old rows on the screen until the rows in the new order are rendered', async () => {
  const { getByRole, getByText, rerender } = await render(screen(coins));
  const rowsInView = () => {
    const { bottom } = getByRole('main').element().getBoundingClientRect();
    const rows = getByRole('listitem').elements();
    return rows.filter((row) => row.getBoundingClientRect().top < bottom).length;
  };
  await expect.poll(rowsInView).toBe(6);
  await rerender(screen(coins.toReversed()));
  const counts: number[] = [];
  while (getByText('Coin 599', { exact: true }).elements().length === 0 && counts.length < 200) {
    counts.push(rowsInView());
    await new Promise(requestAnimationFrame);
  }
  expect(Math.min(...counts, rowsInView())).toBe(6);
  await expect.element(getByText('Coin 599', { exact: true })).toBeInViewport();
});

test('renders the visible rows even after the content above the list has grown', async () => {
  const { getByRole, rerender } = await render(screen(coins));
  await rerender(screen(coins, 2_000));
  const scroller = getByRole('main').element();
  scroller.scrollTop = 2_000 + 300 * 50;
  const middle = () => document.elementFromPoint(50, 200)?.textContent;
  await expect.poll(middle).toMatch(/^Coin \d+$/);
});

test('stacks cards of different heights in two columns', async () => {
  const heights = [95, 60, 70, 90, 30];
  const { getByRole } = await render(
    <main style={{ height: 400, overflowY: 'auto' }}>
      <VirtualList
        items={heights}
        idOf={(height) => height}
        rowHeight={80}
        columns={2}
        gap={10}
        renderItem={(height) => <p style={{ height }}>{height}</p>}
      />
    </main>,
  );
  const tops = () =>
    getByRole('listitem')
      .elements()
      .map((card) => card.getBoundingClientRect().top);
  await expect.poll(tops).toEqual([0, 0, 105, 70, 185]);
});
