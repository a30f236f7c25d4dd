/*
 * Checks taps, drags and keyboard focus on a list of two rows in a browser, and the choice between
 * fling and drag on `RowDrag` alone, with made-up events. The list tests read the position of a
 * row's content to see its state: 0 is closed and -64 is open.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag } from '../testing/drag';
import { RowDrag } from './RowDrag';
import { SwipeActionRow } from './SwipeActionRow';
import '../styles.css';

const onTap = vi.fn();
const onDelete = vi.fn();
// Both mocks are shared by the tests, so calls would otherwise carry over into the next count.
beforeEach(() => vi.clearAllMocks());

function List() {
  const [open, setOpen] = useState<string | null>(null);
  return ['Alice', 'Bob'].map((name) => (
    <SwipeActionRow
      key={name}
      icon={Trash2}
      label={`Delete ${name}`}
      open={open === name}
      onOpenChange={(opens) => setOpen(opens ? name : null)}
      onAction={() => onDelete(name)}
    >
      <button type="button" className="block h-16 w-full" onClick={() => onTap(name)}>
        {name}
      </button>
    </SwipeActionRow>
  ));
}

async function open() {
  const { getByRole } = await render(<List />);
  const row = (name: string) => getByRole('button', { name, exact: true }).element();
  // Includes the row's transform, so it changes during the animation. That is why the tests poll
  // it.
  const offset = (name: string) => Math.round(row(name).getBoundingClientRect().x);
  return { getByRole, row, offset };
}

// The middle is at 32 pixels, half of the open offset of 64: a drag of 40 opens the row, and one
// of 25 doesn't. A drag to the right is clamped to 0.
test.each([
  ['opens a row after a drag past the middle', -40, -64],
  ['closes a row again after a drag that ends before the middle', -25, 0],
  ['ignores a drag in the other direction', 50, 0],
])('%s', async (_, distance, rest) => {
  const { row, offset } = await open();
  await drag([centrePointOf(row('Alice')), centrePointOf(row('Alice'), distance)], { pause: 200 });
  await expect.poll(() => offset('Alice')).toBe(rest);
  expect(onTap).not.toHaveBeenCalled();
});

// 20 pixels in 30 ms are about 667 pixels per second, above the fling limit of 200. Lifted at 40,
// the finger has paused for 10 ms, so the direction decides. Lifted at 200, it has paused for 170
// ms, over the limit of 80, so the distance decides, and 20 is less than 32.
test.each([
  ['opens a row after a fling that ends before the middle', false, -20, 40, true],
  ['closes a row after a fling that ends before the middle', true, 20, 40, false],
  [
    "doesn't count a drag as a fling if the finger rests before it is lifted",
    false,
    -20,
    200,
    false,
  ],
])('%s', (_, isOpen, distance, liftedAt, opens) => {
  // Not attached to the document, so its computed direction isn't `rtl` and a negative distance
  // opens it.
  const row = document.createElement('div');
  // The browser's own method throws for a pointer that isn't active, and these events have no real
  // pointer.
  row.setPointerCapture = () => {};
  const finger = (clientX: number, timeStamp: number) =>
    ({ clientX, clientY: 0, timeStamp }) as PointerEvent;
  const rowDrag = new RowDrag(row, finger(0, 0), 64, isOpen);
  rowDrag.follow(finger(distance, 30));
  expect(rowDrag.release(finger(distance, liftedAt))).toBe(opens);
});

test('keeps only one row open, and closes it on a tap without pressing its content', async () => {
  const { getByRole, row, offset } = await open();
  await drag([centrePointOf(row('Alice')), centrePointOf(row('Alice'), -60)]);
  await expect.poll(() => offset('Alice')).toBe(-64);
  await drag([centrePointOf(row('Bob')), centrePointOf(row('Bob'), -60)]);
  await expect.poll(() => [offset('Alice'), offset('Bob')]).toEqual([0, -64]);

  // The row is open, so this tap only closes it. The second tap finds it closed and reaches the
  // content.
  await getByRole('button', { name: 'Bob', exact: true }).click();
  await expect.poll(() => offset('Bob')).toBe(0);
  expect(onTap).not.toHaveBeenCalled();
  await getByRole('button', { name: 'Bob', exact: true }).click();
  expect(onTap).toHaveBeenCalledExactlyOnceWith('Bob');
});

test('opens a row when its action has the keyboard focus', async () => {
  const { offset } = await open();
  // The first Tab stop is the action of the first row, so Enter then calls `onDelete`, and the row
  // closes.
  await userEvent.tab();
  await expect.poll(() => offset('Alice')).toBe(-64);
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => offset('Alice')).toBe(0);
  expect(onDelete).toHaveBeenCalledExactlyOnceWith('Alice');
});
