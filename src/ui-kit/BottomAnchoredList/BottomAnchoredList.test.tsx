import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { BottomAnchoredList } from './BottomAnchoredList';
import '../styles.css';

const LINES = Array.from({ length: 40 }, (_, index) => ({ id: `${index}`, height: 60 }));

const list = (items: typeof LINES, listHeight = 400) => (
  <div style={{ height: listHeight }}>
    <BottomAnchoredList
      items={items}
      idOf={({ id }) => id}
      rowHeight={30}
      toEndLabel="To the end"
      renderItem={({ id, height }) => <p style={{ height }}>Line {id}</p>}
    />
  </div>
);

const line = (id: number) => page.getByText(`Line ${id}`, { exact: true });

const withLastLineHeight = (height: number) =>
  LINES.map((item, index) => (index === LINES.length - 1 ? { ...item, height } : item));

test('starts at the end, and stays there when the last row grows or changes and when the list shrinks', async () => {
  const screen = await render(list(LINES));
  await expect.element(line(39)).toBeInViewport({ ratio: 0.99 });
  for (const height of [100, 300, 900]) {
    await screen.rerender(list(withLastLineHeight(height)));
    const bottom = () => line(39).element().getBoundingClientRect().bottom;
    await expect.poll(bottom).toBeCloseTo(400, 0);
  }
  await screen.rerender(list([...withLastLineHeight(900), { id: '40', height: 60 }]));
  await expect.element(line(40)).toBeInViewport({ ratio: 0.99 });
  await screen.rerender(list([...withLastLineHeight(900), { id: '40', height: 10 }]));
  await screen.rerender(list([...withLastLineHeight(900), { id: '41', height: 300 }]));
  const bottom = () => line(41).element().getBoundingClientRect().bottom;
  await expect.poll(bottom).toBeCloseTo(400, 0);
  await screen.rerender(list([...withLastLineHeight(900), { id: '41', height: 300 }], 200));
  await expect.poll(bottom).toBeCloseTo(200, 0);
});

test('keeps the position of a user who has scrolled up, and offers a button to the end', async () => {
  const screen = await render(list(LINES));
  await expect.element(line(39)).toBeInViewport({ ratio: 0.99 });
  const scroller = screen.container.querySelector('.overflow-y-auto') as HTMLElement;
  scroller.scrollTop = 600;
  await expect.element(line(11)).toBeInViewport();
  const top = line(11).element().getBoundingClientRect().top;
  await screen.rerender(list([...withLastLineHeight(900), { id: '40', height: 60 }]));
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(line(11).element().getBoundingClientRect().top).toBeCloseTo(top, 0);
  await page.getByRole('button', { name: 'To the end' }).click();
  await expect.element(line(40)).toBeInViewport({ ratio: 0.99 });
});
