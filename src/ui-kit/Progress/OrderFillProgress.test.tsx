import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { OrderFillProgress } from './OrderFillProgress';

test.each([
  ['0', '0.5', '0%'],
  ['0.29', '1', '29%部分成交'],
  ['0.999', '1', '99%部分成交'],
  ['12', '10', '100%完全成交'],
  ['3', '0', '0%'],
])('displays %s of %s as "%s"', async (filled, total, expected) => {
  const { container } = await render(
    <OrderFillProgress side="buy" filled={filled} total={total} />,
  );
  expect(container.textContent).toBe(expected);
});
