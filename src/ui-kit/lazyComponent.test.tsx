import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { lazyComponent } from './lazyComponent';

test('replaces the placeholder with the component, immediately if it was loaded before', async () => {
  let loads = 0;
  const Extra = lazyComponent<{ name: string }>(
    async () => {
      loads += 1;
      return ({ name }) => <p>Hello {name}</p>;
    },
    <p>Wait</p>,
  );
  const first = await render(<Extra name="Ann" />);
  await expect.element(first.getByText('Hello Ann')).toBeVisible();
  expect(first.container.textContent).toBe('Hello Ann');
  const again = await render(<Extra name="Ben" />);
  expect(again.container.textContent).toBe('Hello Ben');
  expect(loads).toBe(1);
});

test('displays nothing if loading fails, and tries again the next time', async () => {
  const load = vi
    .fn(async () => () => <p>Here</p>)
    .mockRejectedValueOnce(new Error('Connection lost'));
  const Extra = lazyComponent(load, <p>Wait</p>);
  const { container } = await render(<Extra />);
  await expect.poll(() => container.textContent).toBe('');
  const again = await render(<Extra />);
  await expect.element(again.getByText('Here')).toBeVisible();
});
