import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { BookLevel } from './BookLevel';
import { ownPricesOf } from './ownPrices';
import '@/ui-kit/testing/styles';

const contract = { multiplier: '0.1', quantityPrecision: 1 };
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
  const options = {
    side: 'ask' as const,
    step: '0.1',
    marketSymbol: contract,
    maxQuantity: 1500,
    ownPrices: ownPricesOf(orders, 'BTCUSDT', '0.1'),
    onPick,
  };
  const { container, getByRole } = await render(
    <>
      <BookLevel {...options} level={['123.74', '2']} />
      <BookLevel {...options} level={['123.81', '1500']} />
      <BookLevel {...options} level={undefined} />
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
  const options = {
    side: 'ask',
    step: '0.1',
    marketSymbol: contract,
    maxQuantity: 2,
    onPick,
  } as const;
  const { getByRole } = await render(<BookLevel {...options} isStale level={['123.74', '2']} />);
  const level = getByRole('button', { name: /123\.7/ });
  await expect.element(level).toBeDisabled();
  (level.element() as HTMLElement).click();
  expect(onPick).not.toHaveBeenCalled();
});

test('fills the column next to an order form, with the bar on the side of the quantity and the order mark outside', async () => {
  const options = {
    side: 'bid',
    step: '0.1',
    marketSymbol: contract,
    ownPrices: ownPricesOf(orders, 'BTCUSDT', '0.1'),
  } as const;
  const { container, getByText } = await render(
    <div style={{ width: 140, height: 20, marginLeft: 20 }} className="flex">
      <BookLevel {...options} level={['123.74', '20']} maxQuantity={80} layout="column" />
    </div>,
  );
  const boxOf = (element: Element | null) => element?.getBoundingClientRect() as DOMRect;
  const column = boxOf(container.firstElementChild);
  const mark = boxOf(container.querySelector('[data-own-order]'));
  const bar = boxOf(container.querySelector('[style*="scaleX"]'));
  expect(boxOf(getByText('123.7').element()).left).toBe(column.left);
  expect(boxOf(getByText('2.0').element()).right).toBe(column.right);
  expect([bar.left, bar.right]).toEqual([column.right - column.width / 4, column.right]);
  expect([mark.width, mark.right]).toEqual([4, column.left - 3]);
});
