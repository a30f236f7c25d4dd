/*
 * Tests moving, removing and reordering in a real browser, as the results depend on layout and
 * running animations. `Coins` holds the items and applies each change, and `renderList` returns
 * functions that read the page anew on each call. Checks that poll wait for an animation to end;
 * those that don't look at a moment within it or after a fixed wait.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag } from '../testing/drag';
import type { Grip } from './DragHandle';
import { MotionList } from './MotionList';
import '../styles.css';

/**
 * The last one is locked in `Coins`, as `MotionList` expects locked items at the end.
 */
const ALL = ['BTC', 'ETH', 'SOL', 'XRP', 'Reset'];

/** List with rows of 50 pixels. A tap removes the row. */
function Coins({ grip }: { grip: Grip }) {
  const [items, setItems] = useState(ALL);
  const without = (coin: string | undefined) => items.filter((other) => other !== coin);
  return (
    <>
      <button type="button" onClick={() => setItems(items.toReversed())}>
        Reverse
      </button>
      <button type="button" onClick={() => setItems([...ALL])}>
        All
      </button>
      <MotionList
        items={items}
        idOf={(coin) => coin}
        isLocked={(coin) => coin === 'Reset'}
        grip={grip}
        onMove={(from, to) => setItems(without(items[from]).toSpliced(to, 0, items[from] ?? ''))}
        renderItem={(coin) => (
          <button type="button" className="h-12.5 w-full" onClick={() => setItems(without(coin))}>
            {coin}
          </button>
        )}
      />
    </>
  );
}

async function renderList(grip: Grip) {
  const { getByRole, container } = await render(<Coins grip={grip} />);
  // Finds any button by its name, so it also serves for "Reverse" and "All".
  const row = (name: string) => getByRole('button', { name }).element() as HTMLElement;
  // Includes rows that are still fading out, as they stay in the page until then.
  const rows = () => [...container.querySelectorAll('li')];
  /** Returns the coins in the order in which they are displayed, from top to bottom. */
  const order = () =>
    rows()
      .map((element) => ({ top: element.getBoundingClientRect().top, coin: element.textContent }))
      .sort((a, b) => a.top - b.top)
      .map(({ coin }) => coin)
      .join(' ');
  return { row, rows, order };
}

test('moves an item with the finger, but never past a locked one', async () => {
  const { row, order } = await renderList('press');
  // BTC goes from 0 to 2: without it the list is ETH, SOL, XRP, Reset, and index 2 is after SOL.
  await drag([centrePointOf(row('BTC')), centrePointOf(row('SOL'), 0, 5)], { pause: 300 });
  await expect.poll(order).toBe('ETH SOL BTC XRP Reset');
  // The nearest row is Reset at index 4, but with four movable items the target is limited to 3,
  // just before it.
  await drag([centrePointOf(row('ETH')), centrePointOf(row('Reset'), 0, 100)], { pause: 300 });
  // The animation passes through this order, wherever the item ends up, so wait for its end.
  await new Promise((done) => setTimeout(done, 400));
  expect(order()).toBe('SOL BTC XRP ETH Reset');
});

test('moves an item with the keyboard', async () => {
  const { rows, order } = await renderList('hold');
  // With this grip, the row itself takes the focus and the keys; Space picks it up and drops it.
  rows()[0]?.focus();
  await userEvent.keyboard(' ');
  await new Promise((done) => setTimeout(done, 100));
  await userEvent.keyboard('{ArrowDown}');
  // Lets the move take effect before the drop, which uses the row that is then below the item.
  await new Promise((done) => setTimeout(done, 300));
  await userEvent.keyboard(' ');
  await expect.poll(order).toBe('ETH BTC SOL XRP Reset');
});

test('fades out a removed item before the others move up, and animates a new order', async () => {
  const { row, rows, order } = await renderList('hold');
  /**
   * Clicks from within the page. On a busy machine, a tap by the test runner returns only after the
   * animation.
   */
  const tap = async (name: string) => row(name).click();
  const below = row('SOL').getBoundingClientRect().top;
  await tap('ETH');
  // The removed row keeps its place while it fades, so there are still five and SOL hasn't moved.
  expect(rows()).toHaveLength(5);
  expect(row('SOL').getBoundingClientRect().top).toBe(below);
  await expect.poll(order).toBe('BTC SOL XRP Reset');
  // One row of 50 pixels has gone from above SOL.
  await expect.poll(() => row('SOL').getBoundingClientRect().top).toBe(below - 50);

  await tap('Reverse');
  // The page already has the new order, but the rows are still shifted towards their old places,
  // which is why `order` goes by position.
  expect(order()).not.toBe('Reset XRP SOL BTC');
  await expect.poll(order).toBe('Reset XRP SOL BTC');
});

test('shows an item again that returns while it is fading out', async () => {
  const { row, order } = await renderList('hold');
  // The fade runs on the list item; the button's own opacity would stay at 1.
  const opacity = () => getComputedStyle(row('ETH').closest('li') as Element).opacity;
  row('ETH').click();
  await expect.poll(opacity).not.toBe('1');
  row('All').click();
  await expect.poll(opacity).toBe('1');
  // Outlasts the fade of 300 ms, so that a removal still pending from the first click would show
  // up here.
  await new Promise((done) => setTimeout(done, 400));
  expect([opacity(), order()]).toEqual(['1', ALL.join(' ')]);
});
