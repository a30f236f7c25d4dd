import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { BookLevel } from './BookLevel';
import { ownPricesOf } from './ownPrices';
import '@/ui-kit/testing/styles';

const contracts = { multiplier: '0.1', quantityPrecision: 1 };
/**
 * Only the second order is on this side of this order book: the first one buys, the last one has
 * another symbol.
 */
const orders = [
  { symbol: 'BTCUSDT', side: 'BUY', price: '123.74' },
  { symbol: 'BTCUSDT', side: 'SELL', price: '123.85' },
  { symbol: 'ETHUSDT', side: 'SELL', price: '123.74' },
] as const;

test('rounds prices to the step, marks levels with own orders, and passes the exact price on a tap', async () => {
  const onPick = vi.fn();
  const look = {
    side: 'ask' as const,
    step: '0.1',
    known: contracts,
    largest: 1500,
    ownPrices: ownPricesOf(orders, 'BTCUSDT', '0.1'),
    onPick,
  };
  const { container, getByRole } = await render(
    <>
      <BookLevel {...look} level={['123.74', '2']} />
      <BookLevel {...look} level={['123.81', '1500']} />
      <BookLevel {...look} level={undefined} />
    </>,
  );
  expect(container.textContent).toBe('0.2123.7150.0123.8----');
  expect(container.querySelectorAll('[data-own-order]')).toHaveLength(1);
  expect(getByRole('button').elements()).toHaveLength(2);
  await getByRole('button', { name: '卖盘 123.8, 数量 150.0, 您的订单' }).click();
  expect(onPick).toHaveBeenCalledWith('123.81', 'ask');
});

test("displays the levels of a stale order book, but doesn't let the user tap them", async () => {
  const onPick = vi.fn();
  const look = { side: 'ask', step: '0.1', known: contracts, largest: 2, onPick } as const;
  const { getByRole } = await render(<BookLevel {...look} isOld level={['123.74', '2']} />);
  const level = getByRole('button', { name: /123\.7/ });
  await expect.element(level).toBeDisabled();
  (level.element() as HTMLElement).click();
  expect(onPick).not.toHaveBeenCalled();
});

test('fills the column next to an order form, with the bar on the side of the quantity and the order mark outside', async () => {
  const look = {
    side: 'bid',
    step: '0.1',
    known: contracts,
    ownPrices: ownPricesOf(orders, 'BTCUSDT', '0.1'),
  } as const;
  const { container, getByText } = await render(
    <div style={{ width: 140, height: 20, marginLeft: 20 }} className="flex">
      <BookLevel {...look} level={['123.74', '20']} largest={80} layout="column" />
    </div>,
  );
  const boxOf = (element: Element | null) => element?.getBoundingClientRect() as DOMRect;
  const whole = boxOf(container.firstElementChild);
  const mark = boxOf(container.querySelector('[data-own-order]'));
  const bar = boxOf(container.querySelector('[style*="scaleX"]'));
  expect(boxOf(getByText('123.7').element()).left).toBe(whole.left);
  expect(boxOf(getByText('2.0').element()).right).toBe(whole.right);
  expect([bar.left, bar.right]).toEqual([whole.right - whole.width / 4, whole.right]);
  expect([mark.width, mark.right]).toEqual([4, whole.left - 3]);
});
