import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { PriceText } from './PriceText';

test('flashes in the colour of each price change, and only if the price has changed', async () => {
  const { container, rerender } = await render(<PriceText price="0.10" decimals={2} />);
  const flash = () => container.querySelector('span')?.style.color;
  expect(flash()).toBe('');
  await rerender(<PriceText price="0.1000" decimals={2} />);
  expect(flash()).toBe('');
  await rerender(<PriceText price="0.1001" decimals={2} />);
  expect(flash()).toBe('var(--color-rise)');
  await rerender(<PriceText price="0.09" decimals={2} />);
  expect(flash()).toBe('var(--color-fall)');
  expect(container.textContent).toBe('0.09');
  await expect.poll(flash).toBe('');
});
