/*
 * Tests in a real browser how the list and its index of letters work together, as the results
 * depend on layout and scrolling. Each test renders the same list, chooses a letter by tap or
 * drag, and compares the marked letter with the scroll position. Scrolling takes time, so
 * positions are polled.
 */
import { beforeAll, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { initKvStore } from '@/platform/storage';
import { centrePointOf, drag } from '../testing/drag';
import { IndexedSectionList } from './IndexedSectionList';
import '../styles.css';

beforeAll(() => initKvStore());

/**
 * Four items for each name. "Apple" and "avocado" share the section "A" despite their case and
 * distance, so it has eight rows.
 */
const coins = ['Apple', 'Banana', 'avocado', '1inch', 'Cherry', 'Date', 'Elder', 'Fig'].flatMap(
  (name) => [1, 2, 3, 4].map((copy) => `${name} ${copy}`),
);

/** Renders a list that is 400 pixels high, with a header of 100 pixels and rows of 40. */
async function renderList() {
  const { getByRole, container } = await render(
    <div style={{ height: 400 }}>
      <IndexedSectionList
        items={coins}
        idOf={String}
        nameOf={String}
        rowHeight={40}
        header={<p style={{ height: 100 }}>Popular</p>}
        renderItem={(coin) => <p style={{ height: 40 }}>{coin}</p>}
      />
    </div>,
  );
  const scroller = container.querySelector('.page-scroller') as Element;
  const letterButton = (name: string) => getByRole('button', { name, exact: true });
  const markedLetter = () => container.querySelector('.letter[aria-current=true]')?.textContent;
  // Looks 5 pixels below the upper edge, within a heading of 22. A bare letter as the result means
  // that its heading has arrived at the top, as rows have longer texts.
  const textAtTop = () => {
    const { left, top } = scroller.getBoundingClientRect();
    return document.elementFromPoint(left + 20, top + 5)?.textContent;
  };
  return { scroller, letterButton, markedLetter, textAtTop };
}

test('scrolls to a tapped letter, and marks the letter of the visible section', async () => {
  const { scroller, letterButton, markedLetter, textAtTop } = await renderList();
  expect([...document.querySelectorAll('.letter')].map((cell) => cell.textContent).join('')).toBe(
    '#1ABCDEF',
  );
  expect(markedLetter()).toBe('#');
  await letterButton('B').click();
  await expect.poll(textAtTop).toBe('B');
  expect(markedLetter()).toBe('B');

  // Setting `scrollTop` triggers no wheel event. Without this one, the list would take "B" for
  // still chosen in the index and keep it marked.
  scroller.dispatchEvent(new WheelEvent('wheel', { bubbles: true }));
  // The header, the section "1" with its heading, and the start of the section "A".
  scroller.scrollTop = 100 + 22 + 160 + 22 + 100;
  await expect.poll(markedLetter).toBe('A');
  await letterButton('#').click();
  await expect.poll(() => scroller.scrollTop).toBe(0);
});

test("keeps one of the last letters marked, although its section can't scroll to the top", async () => {
  const { scroller, letterButton, markedLetter } = await renderList();
  await letterButton('F').click();
  await expect.poll(() => scroller.scrollTop + scroller.clientHeight).toBe(scroller.scrollHeight);
  // Scroll events that arrive late must not change the marked letter, either.
  await new Promise((done) => setTimeout(done, 800));
  // The section "F" has a heading of 22 pixels and four rows of 40, 182 in all, too little to fill
  // the 400 of the list. Going by the first visible row would mark an earlier letter.
  expect(markedLetter()).toBe('F');
});

test('scrolls the list while a finger moves along the letters', async () => {
  const { letterButton, markedLetter, textAtTop } = await renderList();
  await drag([
    centrePointOf(letterButton('#').element()),
    centrePointOf(letterButton('C').element()),
  ]);
  await expect.poll(textAtTop).toBe('C');
  expect(markedLetter()).toBe('C');
});
