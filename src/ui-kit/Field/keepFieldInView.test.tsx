import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { keepFieldInView } from './keepFieldInView';

test('keeps the focused field in view when the keyboard opens', async () => {
  keepFieldInView();
  const { getByLabelText } = await render(
    <div style={{ height: '100vh', overflowY: 'auto' }}>
      <div style={{ height: 700 }} />
      <input aria-label="Amount" />
      <div style={{ height: 700 }} />
    </div>,
  );
  const field = getByLabelText('Amount').element() as HTMLElement;
  const middle = () => field.getBoundingClientRect().top + field.offsetHeight / 2;

  await page.viewport(390, 500);
  expect(middle()).toBeGreaterThan(500);
  field.focus({ preventScroll: true });
  await page.viewport(390, 400);
  await expect.poll(middle).toBeCloseTo(200, -1);
});
