import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { isCompletePosition, positionList } from '@/data/futures/account';
import { type FuturesOrder, orderBody, readFuturesOrder } from '@/data/futures/orders';
import { findSymbol, reloadSymbols } from '@/data/markets';
import { anything, lenientList, record } from '@/lib/read';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import '@/ui-kit/styles.css';
import { TargetCoverageWarning } from '../orders/change/TargetCoverageWarning';
import { editOrderTargets } from './editOrderTargets';
import { OrderTargetsForm } from './OrderTargetsForm';
import { PositionTargetsForm } from './PositionTargetsForm';

let exchange: Awaited<ReturnType<typeof openExchange>>;
beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  await exchange.beginScenario('futures positions');
});
afterEach(() => {
  for (const overlay of openedOverlays.getState()) overlay.remove();
});

const contract = () => {
  const contract = findSymbol('future', 'BTCUSDT');
  if (!contract) throw new Error('The sandbox has no contract BTCUSDT');
  return contract;
};

/** By default, returns the order that has targets for the whole position. */
async function findOrder(
  matches = ({ otoOrder }: FuturesOrder) => otoOrder !== null,
): Promise<FuturesOrder> {
  const read = record({ orderList: lenientList(readFuturesOrder) });
  const body = { type: 1, page: 1, limit: 100 };
  const { data } = await post('/futures/api/order/current_order_list', { body, read });
  const order = data?.orderList.find(matches);
  if (!order) throw new Error('The user has no such order');
  return order;
}

test("shows what else an order's targets for the whole position close, and which targets they replace", async () => {
  const order = await findOrder();
  const position = (await positionList.load())?.find(({ symbol }) => symbol === order.symbol);
  if (!position || !isCompletePosition(position))
    throw new Error(`The user has no position in ${order.symbol}`);
  const { multiplier } = contract();
  const all = (Number(position.positionVolume) + Number(order.volume)) * Number(multiplier);
  await render(
    <SessionBoundary>
      <OrderTargetsForm
        order={order}
        contract={contract()}
        onDone={() => {}}
        onEditTarget={() => {}}
      />
      <PositionTargetsForm position={position} contract={contract()} onDone={() => {}} />
    </SessionBoundary>,
  );
  const closed = page.getByText(`将平掉整个仓位：${all.toFixed(4)} BTC`);
  await expect.poll(() => closed.elements().length).toBe(2);
  await expect.element(page.getByText(/将取代多仓现有的止损/)).toBeVisible();
  await expect.element(page.getByText(/一笔当前委托成交后，此价格将变为/).first()).toBeVisible();
  await expect.element(page.getByText(/另有分批/)).toBeVisible();
});

test("warns that an order's targets might also close a separate position, which the order may add to", async () => {
  const order = { ...(await findOrder()), symbol: 'SOLUSDT', mergeSplitMode: 'separate' } as const;
  await render(
    <SessionBoundary>
      <OrderTargetsForm
        order={order}
        contract={contract()}
        onDone={() => {}}
        onEditTarget={() => {}}
      />
    </SessionBoundary>,
  );
  const warning = page.getByText('若此委托是为已有仓位加仓');
  await expect.poll(() => warning.elements().length).toBe(2);
});

test.each([
  ['0.05', 'BTCUSDT', '只平掉 0.0500 BTC 中的 0.0133 BTC'],
  ['0.005', 'BTCUSDT', '仍平掉 0.0133 BTC'],
  // There is no position that they could close.
  ['0.005', 'ADAUSDT', ''],
  ['0.0133', 'BTCUSDT', ''],
])(
  'shows how much the fixed targets of an order of %s %s cover',
  async (quantity, symbol, expected) => {
    const order = { ...(await findOrder()), symbol };
    const contracts = String(Math.round(0.0133 / Number(contract().multiplier)));
    const otoOrder = order.otoOrder && { ...order.otoOrder, isBatch: true, volume: contracts };
    await positionList.reload();
    const screen = await render(
      <SessionBoundary>
        <TargetCoverageWarning
          order={{ ...order, otoOrder }}
          quantity={quantity}
          contract={contract()}
        />
      </SessionBoundary>,
    );
    await expect.poll(() => screen.container.textContent).toContain(expected);
    expect(screen.container.textContent === '').toBe(expected === '');
  },
);

test('offers to set a stop loss that was typed while the order was filled, for that part of the position', async () => {
  // The order is at 96 % of the last price, and the position's own stop loss at 98 %.
  const last = Number((await findOrder()).price) / 0.96;
  const request = { contractId: 1, marginMode: 'isolated', leverage: 20, open: true } as const;
  const price = (last * 0.995).toFixed(2);
  const body = orderBody({ ...request, buy: true, type: 1, price, volume: '100' });
  await post('/futures/api/order/order_create', { body, read: anything });
  await render(
    <SessionBoundary>
      <OverlayHost />
    </SessionBoundary>,
  );
  void editOrderTargets(await findOrder(({ volume }) => volume === '100'));
  const takeProfit = page.getByRole('textbox', { name: '止盈触发价' });
  await takeProfit.fill('9');
  await takeProfit.fill('');
  await page.getByRole('textbox', { name: '止损触发价' }).fill('40000');
  await exchange.beginScenario('price run', { symbol: 'BTCUSDT', price: (last * 0.99).toFixed(2) });
  await expect.element(page.getByText('未带止盈止损。是否为这 0.0100 BTC')).toBeVisible();
  await page.getByRole('button', { name: '止盈止损' }).click();
  await expect.element(page.getByRole('textbox', { name: '止损触发价' })).toHaveValue('40000');
  await expect.element(page.getByRole('textbox', { name: '平仓数量' })).toHaveValue('0.01');
  // The existing take profit is displayed again if the whole position is selected.
  await page.getByRole('slider', { name: '平仓数量' }).fill('100');
  await expect.element(takeProfit).not.toHaveValue('');
});

test("offers to set a stop loss that the order didn't contain, once the dialog that covers the sheet is closed", async () => {
  const last = Number((await findOrder()).price) / 0.96;
  const body = orderBody({
    contractId: 1,
    marginMode: 'isolated',
    leverage: 20,
    open: true,
    buy: true,
    type: 1,
    price: (last * 0.995).toFixed(2),
    volume: '100',
    takeProfit: (last * 1.2).toFixed(2),
  });
  await post('/futures/api/order/order_create', { body, read: anything });
  await render(
    <SessionBoundary>
      <OverlayHost />
    </SessionBoundary>,
  );
  void editOrderTargets(await findOrder(({ volume }) => volume === '100'));
  await page.getByRole('textbox', { name: '止盈触发价' }).fill('99000');
  await page.getByRole('textbox', { name: '止损触发价' }).fill('40000');
  void confirm({ message: 'refused', confirmText: 'read' });
  await exchange.beginScenario('price run', { symbol: 'BTCUSDT', price: (last * 0.99).toFixed(2) });
  await expect.poll(() => openedOverlays.getState().filter(({ open }) => open).length).toBe(1);
  const offer = page.getByText('未带止损。是否为这 0.0100 BTC');
  // Longer than it takes until the order appears in the order history.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(offer.query()).toBeNull();
  await page.getByRole('button', { name: 'read' }).click();
  await expect.element(offer).toBeVisible();
  await page.getByRole('button', { name: '止盈止损' }).click();
  await expect.element(page.getByRole('textbox', { name: '止损触发价' })).toHaveValue('40000');
  await expect.element(page.getByRole('textbox', { name: '止盈触发价' })).toHaveValue('');
});

test.each([
  ['if that position existed before', true],
  ['even if the earlier positions are unknown', false],
])(
  'does not offer the typed stop loss for another position as large as the order, %s',
  async (_, arePositionsLoaded) => {
    await positionList.reload();
    const separate = positionList.get()?.filter(({ symbol }) => symbol === 'SOLUSDT') ?? [];
    const [grown, other] = separate.filter(isCompletePosition);
    if (!grown || !other) throw new Error('The user needs two positions in SOLUSDT');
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
      <SessionBoundary>
        <OverlayHost />
      </SessionBoundary>,
    );
    const order = await findOrder(({ symbol }) => symbol === 'SOLUSDT');
    if (!arePositionsLoaded) vi.spyOn(positionList, 'get').mockReturnValueOnce(undefined);
    void editOrderTargets(order);
    await page.getByRole('textbox', { name: '止损触发价' }).fill('40');
    await exchange.beginScenario('price run', {
      symbol: 'SOLUSDT',
      price: (last * 0.98).toFixed(2),
    });
    await expect.element(page.getByText('SOLUSDT：该委托已成交')).toBeVisible();
    expect(page.getByText('未带止盈止损').query()).toBeNull();
  },
);
