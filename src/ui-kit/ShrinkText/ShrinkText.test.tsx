import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import '@/ui-kit/styles.css';
import { ShrinkText } from './ShrinkText';

test('a text shrinks when what stands beside it grows', async () => {
  const { getByText, container } = await render(
    <div className="flex w-40 text-16">
      <ShrinkText min={8}>1,234,567.89 USDT</ShrinkText>
      <i className="shrink-0" />
    </div>,
  );
  const text = getByText('1,234,567.89 USDT').element().parentElement as HTMLElement;
  expect(text.style.fontSize).toBe('');
  container.querySelector('i')?.style.setProperty('width', '60px');
  await expect.poll(() => text.style.fontSize).not.toBe('');
  expect(text.scrollWidth).toBeLessThanOrEqual(text.clientWidth);
});
