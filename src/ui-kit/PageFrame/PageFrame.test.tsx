import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { at, drag } from '../testing/drag';
import { PageFrame } from './PageFrame';
import '../styles.css';

async function open(height: number) {
  const { getByRole } = await render(
    <div style={{ height: 400 }}>
      <PageFrame bar={<header className="relative h-11">Title</header>} footer="Next">
        <input className="block" />
        <p style={{ height }}>Content</p>
      </PageFrame>
    </div>,
  );
  const bar = getByRole('banner').element();
  return {
    field: getByRole('textbox'),
    content: getByRole('main').element(),
    line: () => Number(getComputedStyle(bar, '::after').opacity),
  };
}

test.each([
  ['a short page has no line below its bar', 100, 0],
  ['a long one has it once content lies under the bar', 900, 1],
])('%s', async (_, height, opacity) => {
  const { content, line } = await open(height);
  expect(line()).toBe(0);
  content.scrollTop = 50;
  await expect.poll(line).toBe(opacity);
});

test('the keyboard closes when the page is scrolled, and stays while the field itself is touched', async () => {
  const { field, content } = await open(900);
  await field.click();
  const input = field.element();
  await drag([at(input), at(input, 0, -30)]);
  expect(document.activeElement).toBe(input);
  await drag([at(content), at(content, 0, -60)]);
  expect(document.activeElement).not.toBe(input);
});
