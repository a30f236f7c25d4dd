/*
 * Checks `ShrinkText` in a real browser, since its font size depends on measured widths. One test
 * covers a single line that loses space and then gets longer text, the other covers text that may
 * wrap.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import '../testing/styles';
import { ShrinkText } from './ShrinkText';

test('shrinks the text when an element beside it grows, or when the text gets longer', async () => {
  const { getByText, container } = await render(
    <div className="flex w-40 text-16">
      <ShrinkText>1,234,567.89 USDT</ShrinkText>
      <i className="shrink-0" />
    </div>,
  );
  const line = getByText('1,234,567.89 USDT').element() as HTMLElement;
  // The outer span gets the font size, while the inner `bdi` has the width of the text. Comparing
  // the two tells whether the text is cut off.
  const text = line.parentElement as HTMLElement;
  const isCut = () => line.offsetWidth > text.offsetWidth;
  expect(text.style.fontSize).toBe('');
  // Takes 60 of the 160 pixels of `w-40`, which leaves 100 for the text.
  container.querySelector('i')?.style.setProperty('width', '60px');
  await expect.poll(() => text.style.fontSize).not.toBe('');
  expect(isCut()).toBe(false);
  // Like a live price, the text changes without a new render of `ShrinkText`.
  line.firstChild?.replaceWith('1,234,567,890,123.89 USDT');
  await expect.poll(isCut).toBe(false);
});

test('wraps text to two lines, and shrinks it instead of breaking a word', async () => {
  const { getByText } = await render(
    <div className="flex w-16 flex-col text-16">
      <ShrinkText wraps min={8}>
        Buy crypto
      </ShrinkText>
      <ShrinkText wraps min={8}>
        Einzahlung
      </ShrinkText>
      <ShrinkText wraps min={8}>
        a ضرر b
      </ShrinkText>
    </div>,
  );
  const line = (text: string) => getByText(text).element() as HTMLElement;
  // Text in two directions, which still fits in one line.
  expect(line('a ضرر b').parentElement?.style.fontSize).toBe('');
  expect(line('Buy crypto').parentElement?.style.fontSize).toBe('');
  // An inline element has a box for each line here, so two boxes mean that the text wrapped at its
  // space, still at its original size.
  expect(line('Buy crypto').getClientRects()).toHaveLength(2);
  // A single box shows that the word was not broken.
  expect(line('Einzahlung').getClientRects()).toHaveLength(1);
});
