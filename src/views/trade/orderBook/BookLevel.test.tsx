import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { BookLevel } from './BookLevel';
import { ownPricesOf } from './ownPrices';

const contracts = { multiplier: '0.1', quantityPrecision: 1 };
/** The first is on the other side of the book, the last in another one. */
const orders = [
  { symbol: 'BTCUSDT', side: 'BUY', price: '123.74' },
  { symbol: 'BTCUSDT', side: 'SELL', price: '123.85' },
  { symbol: 'ETHUSDT', side: 'SELL', price: '123.74' },
] as const;

test('levels are merged, marked where the user has an order, and picked in full', async () => {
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

test('the levels of an old book can be read, but nobody orders by them', async () => {
  const onPick = vi.fn();
  const look = { side: 'ask', step: '0.1', known: contracts, largest: 2, onPick } as const;
  const { getByRole } = await render(<BookLevel {...look} isOld level={['123.74', '2']} />);
  const level = getByRole('button', { name: /123\.7/ });
  await expect.element(level).toBeDisabled();
  (level.element() as HTMLElement).click();
  expect(onPick).not.toHaveBeenCalled();
});
