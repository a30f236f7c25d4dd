import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { isWholePosition, positionList } from '@/data/futures/account';
import { type FuturesOrder, orderBody, readFuturesOrder } from '@/data/futures/orders';
import { findSymbol, reloadSymbols } from '@/data/markets';
import { anything, lenientList, record } from '@/lib/read';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { AccountView } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import '@/ui-kit/styles.css';
import { CoveredPart } from '../orders/change/CoveredPart';
import { OrderTargets } from './OrderTargets';
import { openOrderTargets } from './openOrderTargets';
import { PositionTargets } from './PositionTargets';

let exchange: Awaited<ReturnType<typeof openExchange>>;
beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  await exchange.begin('futures positions');
});
afterEach(() => {
  for (const overlay of openedOverlays.getState()) overlay.drop();
});

const contract = () => {
  const known = findSymbol('future', 'BTCUSDT');
  if (!known) throw new Error('no contract');
  return known;
};

/** By itself the one that has targets for the whole position. */
async function findOrder(
  isMeant = ({ otoOrder }: FuturesOrder) => otoOrder !== null,
): Promise<FuturesOrder> {
  const read = record({ orderList: lenientList(readFuturesOrder) });
  const body = { type: 1, page: 1, limit: 100 };
  const { data } = await post('/futures/api/order/current_order_list', { body, read });
  const order = data?.orderList.find(isMeant);
  if (!order) throw new Error('no order');
  return order;
}

test('the targets of an order for the whole position name what else they close, and whose place they take', async () => {
  const order = await findOrder();
  const position = (await positionList.load())?.find(({ symbol }) => symbol === order.symbol);
  if (!position || !isWholePosition(position)) throw new Error('no position');
  const { multiplier } = contract();
  const all = (Number(position.positionVolume) + Number(order.volume)) * Number(multiplier);
  await render(
    <AccountView>
      <OrderTargets order={order} contract={contract()} onDone={() => {}} onType={() => {}} />
      <PositionTargets position={position} contract={contract()} onDone={() => {}} />
    </AccountView>,
  );
  const closed = page.getByText(`将平掉整个仓位：${all.toFixed(4)} BTC`);
  await expect.poll(() => closed.elements().length).toBe(2);
  await expect.element(page.getByText(/将取代多仓现有的止损/)).toBeVisible();
  await expect.element(page.getByText(/一笔当前委托成交后，此价格将变为/).first()).toBeVisible();
  await expect.element(page.getByText(/另有分批/)).toBeVisible();
});

test('an order beside separate positions says what it closes and replaces if it was added to one', async () => {
  const order = { ...(await findOrder()), symbol: 'SOLUSDT', mergeSplitMode: 'separate' } as const;
  await render(
    <AccountView>
      <OrderTargets order={order} contract={contract()} onDone={() => {}} onType={() => {}} />
    </AccountView>,
  );
  const told = page.getByText('若此委托是为已有仓位加仓');
  await expect.poll(() => told.elements().length).toBe(2);
});

test.each([
  ['0.05', 'BTCUSDT', '只平掉 0.0500 BTC 中的 0.0133 BTC'],
  ['0.005', 'BTCUSDT', '仍平掉 0.0133 BTC'],
  // Nothing else is there that they could close.
  ['0.005', 'ADAUSDT', ''],
  ['0.0133', 'BTCUSDT', ''],
])(
  'an order of %s %s says what its targets for a fixed quantity cover',
  async (quantity, symbol, told) => {
    const order = { ...(await findOrder()), symbol };
    const contracts = String(Math.round(0.0133 / Number(contract().multiplier)));
    const otoOrder = order.otoOrder && { ...order.otoOrder, isBatch: true, volume: contracts };
    await positionList.reload();
    const screen = await render(
      <AccountView>
        <CoveredPart order={{ ...order, otoOrder }} quantity={quantity} contract={contract()} />
      </AccountView>,
    );
    await expect.poll(() => screen.container.textContent).toContain(told);
    expect(screen.container.textContent === '').toBe(told === '');
  },
);

test('a stop loss that was typed while its order was filled can be set for that part of the position', async () => {
  // It waits at 96 % of the last price, and the position's own stop at 98 %.
  const last = Number((await findOrder()).price) / 0.96;
  const request = { contractId: 1, marginMode: 'isolated', leverage: 20, open: true } as const;
  const price = (last * 0.995).toFixed(2);
  const body = orderBody({ ...request, buy: true, type: 1, price, volume: '100' });
  await post('/futures/api/order/order_create', { body, read: anything });
  await render(
    <AccountView>
      <OverlayHost />
    </AccountView>,
  );
  void openOrderTargets(await findOrder(({ volume }) => volume === '100'));
  const takeProfit = page.getByRole('textbox', { name: '止盈触发价' });
  await takeProfit.fill('9');
  await takeProfit.fill('');
  await page.getByRole('textbox', { name: '止损触发价' }).fill('40000');
  await exchange.begin('price run', { symbol: 'BTCUSDT', price: (last * 0.99).toFixed(2) });
  await expect.element(page.getByText('未带止盈止损。是否为这 0.0100 BTC')).toBeVisible();
  await page.getByRole('button', { name: '止盈止损' }).click();
  await expect.element(page.getByRole('textbox', { name: '止损触发价' })).toHaveValue('40000');
  await expect.element(page.getByRole('textbox', { name: '平仓数量' })).toHaveValue('0.01');
  // The position's own stays, if all of it is chosen.
  await page.getByRole('slider', { name: '平仓数量' }).fill('100');
  await expect.element(takeProfit).not.toHaveValue('');
});

test('a stop loss that its order didn’t take along is offered, once what lies above has been read', async () => {
  const last = Number((await findOrder()).price) / 0.96;
  const body = orderBody({
    ...{ contractId: 1, marginMode: 'isolated', leverage: 20, open: true, buy: true, type: 1 },
    price: (last * 0.995).toFixed(2),
    volume: '100',
    takeProfit: (last * 1.2).toFixed(2),
  });
  await post('/futures/api/order/order_create', { body, read: anything });
  await render(
    <AccountView>
      <OverlayHost />
    </AccountView>,
  );
  void openOrderTargets(await findOrder(({ volume }) => volume === '100'));
  await page.getByRole('textbox', { name: '止盈触发价' }).fill('99000');
  await page.getByRole('textbox', { name: '止损触发价' }).fill('40000');
  void confirm({ message: 'refused', confirmText: 'read' });
  await exchange.begin('price run', { symbol: 'BTCUSDT', price: (last * 0.99).toFixed(2) });
  await expect.poll(() => openedOverlays.getState().filter(({ open }) => open).length).toBe(1);
  const offer = page.getByText('未带止损。是否为这 0.0100 BTC');
  // Longer than its record takes.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(offer.query()).toBeNull();
  await page.getByRole('button', { name: 'read' }).click();
  await expect.element(offer).toBeVisible();
  await page.getByRole('button', { name: '止盈止损' }).click();
  await expect.element(page.getByRole('textbox', { name: '止损触发价' })).toHaveValue('40000');
  await expect.element(page.getByRole('textbox', { name: '止盈触发价' })).toHaveValue('');
});

test.each([
  ['that was there before', true],
  ['where nobody knew what was there before', false],
])('nor is it offered for another position as large as the order, %s', async (_, areKnown) => {
  await positionList.reload();
  const separate = positionList.get()?.filter(({ symbol }) => symbol === 'SOLUSDT') ?? [];
  const [grown, other] = separate.filter(isWholePosition);
  if (!grown || !other) throw new Error('no positions');
  const volume = other.positionVolume;
  const last = Number(grown.indexPrice);
  const body = orderBody({
    contractId: grown.contractId,
    marginMode: 'isolated',
    leverage: 20,
    open: true,
    buy: true,
    type: 1,
    price: (last * 0.99).toFixed(2),
    volume,
    positionId: grown.id,
  });
  await post('/futures/api/order/order_create', { body, read: anything });
  await render(
    <AccountView>
      <OverlayHost />
    </AccountView>,
  );
  const order = await findOrder(({ symbol }) => symbol === 'SOLUSDT');
  if (!areKnown) vi.spyOn(positionList, 'get').mockReturnValueOnce(undefined);
  void openOrderTargets(order);
  await page.getByRole('textbox', { name: '止损触发价' }).fill('40');
  await exchange.begin('price run', { symbol: 'SOLUSDT', price: (last * 0.98).toFixed(2) });
  await expect.element(page.getByText('SOLUSDT：该委托已成交')).toBeVisible();
  expect(page.getByText('未带止盈止损').query()).toBeNull();
});
