/*
 * Checks the scrolling area of `PageFrame` in a real browser: the lines at its edges, the effect
 * of margins, and when the keyboard closes. `renderPage` puts a text field and a paragraph of a
 * given height into a frame 400 pixels high. The tests then resize, scroll or drag that content.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag } from '../testing/drag';
import { PageFrame } from './PageFrame';
import '../styles.css';

async function renderPage(contentHeight: number) {
  const { getByRole } = await render(
    <div style={{ height: 400 }}>
      <PageFrame bar={<header className="h-11">Title</header>} footer="Next">
        <input className="block" />
        <p style={{ height: contentHeight }}>Content</p>
      </PageFrame>
    </div>,
  );
  const content = getByRole('main').element();
  return {
    field: getByRole('textbox'),
    content,
    text: content.querySelector('p') as HTMLElement,
    /** Returns the opacity of the line below the bar, and of the line above the footer. */
    edgeLines: () =>
      ['::before', '::after'].map((edge) => {
        // The product is 0 if the line is hidden by either its opacity or its scale, and 1 if both
        // are 1.
        const { opacity, scale } = getComputedStyle(content, edge);
        return Number(opacity) * Number(scale);
      }),
  };
}

test('shows a line below the bar and above the footer while content is hidden behind them', async () => {
  const { content, text, edgeLines } = await renderPage(100);
  expect(edgeLines()).toEqual([0, 0]);
  text.style.height = '900px';
  // The lines change with the layout and the scroll position, so the values are polled until they
  // arrive.
  await expect.poll(edgeLines).toEqual([0, 1]);
  content.scrollTop = 50;
  await expect.poll(edgeLines).toEqual([1, 1]);
  // Further than the content can scroll, so the browser stops at the end and only the upper line
  // remains.
  content.scrollTop = 900;
  await expect.poll(edgeLines).toEqual([1, 0]);
  text.style.height = '100px';
  await expect.poll(edgeLines).toEqual([0, 0]);
});

test("doesn't make a short page scrollable because of a margin at its top", async () => {
  const { getByText } = await render(
    <div style={{ height: 400 }}>
      <PageFrame onRefresh={async () => {}}>
        <p className="my-4">Content</p>
      </PageFrame>
    </div>,
  );
  const scroller = getByText('Content').element().closest('.page-scroller');
  // The two heights are equal only if nothing overflows. A margin that added to the height of the
  // page would make `scrollHeight` larger.
  expect(scroller?.scrollHeight).toBe(scroller?.clientHeight);
});

test('closes the keyboard when the user scrolls the page, but not when they touch the field itself', async () => {
  const { field, content } = await renderPage(900);
  await field.click();
  const input = field.element();
  // Touch events keep the element where the touch began as their target. This drag starts on the
  // field, so the field keeps the focus even though the finger leaves it.
  await drag([centrePointOf(input), centrePointOf(input, 0, -30)]);
  expect(document.activeElement).toBe(input);
  // Starts outside the field, so the first move takes the focus away, which closes the keyboard on
  // a phone.
  await drag([centrePointOf(content), centrePointOf(content, 0, -60)]);
  expect(document.activeElement).not.toBe(input);
});
