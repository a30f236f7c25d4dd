import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { renderHook } from 'vitest-browser-react';
import { findSymbol, reloadSymbols } from '@/data/markets';
import { usePagedList } from '@/data/paging';
import {
  defaultOpenOrderFilter,
  defaultOrderHistoryFilter,
  openSpotOrdersQuery,
  selectSpotSymbol,
  spotFillsQuery,
  spotOrderHistoryQuery,
  useLiveSpotAccount,
  useOpenSpotOrders,
} from '@/data/spot';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import '@/ui-kit/styles.css';
import { updateAutofilledPrice } from './form/spotOrderForms';
import { useSpotOrderForm } from './form/useSpotOrderForm';
import { useCancelOrders } from './orders/useCancelOrders';
import { usePlaceSpotOrder } from './placing/usePlaceSpotOrder';

/** Combines the hooks that the spot tab uses. */
function useTrading() {
  const form = useSpotOrderForm('bothSides');
  useLiveSpotAccount();
  const orders = useOpenSpotOrders();
  const [filter] = useState(defaultOrderHistoryFilter);
  return {
    form,
    ...usePlaceSpotOrder(form),
    ...useCancelOrders(),
    orders,
    history: usePagedList(spotOrderHistoryQuery(filter)).items,
    fills: usePagedList(spotFillsQuery()).items,
  };
}

function useOpenRecords() {
  useLiveSpotAccount();
  return usePagedList(openSpotOrdersQuery(defaultOpenOrderFilter));
}

let exchange: Awaited<ReturnType<typeof openExchange>>;

const renderTrading = () =>
  renderHook(useTrading, {
    wrapper: ({ children }) => (
      <SessionBoundary>
        {children}
        <OverlayHost />
      </SessionBoundary>
    ),
  });

async function openTrading() {
  const { result, act } = await renderTrading();
  await act(() => {
    result.current.form.setIsBuy(true);
    result.current.form.setIsLimit(true);
  });
  await expect.poll(() => Number(result.current.form.lastPrice)).toBeGreaterThan(0);
  await expect.poll(() => result.current.orders).toEqual([]);
  await expect.poll(() => result.current.form.available).not.toBeNull();
  const enter = (price: number, quantity: string) =>
    act(() => {
      result.current.form.typePrice(String(price));
      result.current.form.typeQuantity(quantity);
    });
  return { trading: result, act, enter };
}

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('spot');
  selectSpotSymbol('BTCUSDT');
});
afterEach(() => {
  for (const overlay of openedOverlays.getState()) overlay.remove();
});

test('places one order for several taps, and freezes its amount until it is cancelled', async () => {
  const { trading, act, enter } = await openTrading();
  const availableBalance = () => Number(trading.current.form.balance?.normalBalance);
  await expect.poll(availableBalance).toBe(12500.5);

  await enter(60000, '0.01');
  expect(trading.current.form.amount).toBe('600.00');
  await act(() => void trading.current.place());
  await act(() => void trading.current.place());
  await expect.element(page.getByText('下单成功')).toBeVisible();
  expect(trading.current.form).toMatchObject({ price: '60000', quantity: '', amount: '' });
  await expect.poll(() => trading.current.orders).toHaveLength(1);
  await expect.poll(availableBalance).toBe(11900.5);

  const [order] = trading.current.orders ?? [];
  if (order) await trading.current.cancelOrder(order);
  await expect.poll(() => trading.current.orders).toEqual([]);
  await expect.poll(availableBalance).toBe(12500.5);
});

test('sends an order that the balance covers, even if the app goes to the background right after the tap', async () => {
  const { trading, act, enter } = await openTrading();
  await expect.poll(() => trading.current.form.balance).toBeDefined();
  await enter(60000, '0.01');
  await act(() => void trading.current.place());
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.poll(() => trading.current.orders).toHaveLength(1);
});

test('sends the name of the pair as the exchange lists it', async () => {
  const { trading, act, enter } = await openTrading();
  Object.assign(findSymbol('spot', 'BTCUSDT')?.record ?? {}, { symbol: 'btc-usdt' });
  const fetchSpy = vi.spyOn(window, 'fetch');
  await enter(60000, '0.01');
  await act(() => void trading.current.place());
  const bodies = () => fetchSpy.mock.calls.map(([, init]) => String(init?.body)).join();
  await expect.poll(bodies, { timeout: 3000 }).toContain('"symbol":"btc-usdt"');
});

test('shows a market order in the history as soon as it is filled', async () => {
  const { trading, act } = await openTrading();
  const availableBalance = () => Number(trading.current.form.balance?.normalBalance);
  await act(() => trading.current.form.setIsLimit(false));
  await act(() => trading.current.form.setBalancePercent(10));
  expect(trading.current.form.amount).toBe('1250.05');
  await expect.poll(() => trading.current.form.balancePercent).toBe(10);
  await act(() => void trading.current.place());
  await expect.poll(() => trading.current.history).toMatchObject([{ side: 'BUY', status: 2 }]);
  await expect.poll(() => trading.current.fills.length).toBeGreaterThan(0);
  await expect.poll(availableBalance).toBeLessThan(11252);

  const bought = trading.current.fills.reduce((sum, { volume }) => sum + Number(volume), 0);
  await act(() => trading.current.form.setIsBuy(false));
  await expect.poll(availableBalance).toBeCloseTo(0.18250417 + bought * 0.999, 8);
});

test('clears the form after an order, even if the user has left the form in the meantime', async () => {
  const { trading, act, enter } = await openTrading();
  await enter(60000, '0.01');
  await act(() => {
    updateAutofilledPrice('bothSides', () => '');
    updateAutofilledPrice('bothSides', () => '60000');
  });
  const respond = holdResponse('/spot/api/order/create');
  await act(() => void trading.current.place());
  await expect.poll(() => trading.current.orders).toHaveLength(1);
  // Simulates leaving the form, which removes a price that the user hasn't typed.
  await act(() => updateAutofilledPrice('bothSides', () => ''));
  respond();
  await expect.poll(() => trading.current.form.quantity).toBe('');
});

test('keeps what was entered for another pair while an order is in flight, even if it is the same amount', async () => {
  const { trading, act } = await openTrading();
  await exchange.beginScenario('slow network', { milliseconds: 1000 });
  await act(() => trading.current.form.setIsLimit(false));
  await act(() => trading.current.form.typeAmount('100'));
  await act(() => void trading.current.place());
  await act(() => selectSpotSymbol('ETHUSDT'));
  await act(() => trading.current.form.typeAmount('100'));
  await expect.poll(() => trading.current.history).toMatchObject([{ symbol: 'BTCUSDT' }]);
  expect(trading.current.form).toMatchObject({ symbol: 'ETHUSDT', amount: '100' });
});

test('enters a share of the balance as soon as the balance is loaded', async () => {
  await exchange.beginScenario('slow network', { milliseconds: 1000 });
  const { result: trading, act } = await renderTrading();
  const { form } = trading.current;
  await act(() => {
    form.setIsBuy(true);
    form.setIsLimit(false);
    form.typeAmount('100');
    form.setBalancePercent(50);
  });
  expect(trading.current.form).toMatchObject({ available: null, amount: '', balancePercent: 50 });
  await expect.poll(() => trading.current.form.amount).toBe('6250.25');
});

test('loads the open orders with requests while the private stream is down', async () => {
  const { trading, act, enter } = await openTrading();
  await exchange.beginScenario('stream gap', { seconds: 60 });
  await enter(60000, '0.01');
  await act(() => void trading.current.place());
  await expect.element(page.getByText('下单成功')).toBeVisible();
  await expect.poll(() => trading.current.orders).toHaveLength(1);
  const [order] = trading.current.orders ?? [];
  if (order) await trading.current.cancelOrder(order);
  await expect.poll(() => trading.current.orders).toEqual([]);
});

test('loads further pages of open orders while new ones are placed', async () => {
  const body = { symbol: 'BTCUSDT', side: 'BUY', type: '1', price: '60000', volume: '0.001' };
  const placeOne = () => post('/spot/api/order/create', { body, read: anything });
  for (let count = 0; count < 21; count++) await placeOne();
  const { result } = await renderHook(useOpenRecords, { wrapper: SessionBoundary });
  const rowCount = () => result.current.items.length;
  await expect.poll(rowCount).toBe(20);
  const respond = holdResponse('"page":2');
  result.current.loadMore();
  await placeOne();
  setTimeout(respond, 1000);
  await expect.poll(rowCount, { timeout: 5000 }).toBe(22);
});

test('offers a transfer or a deposit for an order that exceeds the balance', async () => {
  const { trading, act, enter } = await openTrading();
  await enter(60000, '0.22');
  await act(() => void trading.current.place());
  const sheet = page.getByRole('dialog', { name: '余额不足' });
  await expect.element(sheet.getByText('3,000.000000')).toBeVisible();
  await sheet.getByRole('textbox').fill('3000.1');
  await expect.element(sheet.getByRole('button', { name: '确认' })).toBeDisabled();
  await sheet.getByRole('textbox').fill('1000');
  // The response to the transfer is missing, but its record shows that it went through.
  await exchange.beginScenario('lost answers', { path: '/spot/api/contract/co_transfer' });
  await sheet.getByRole('button', { name: '确认' }).click();
  await expect.poll(() => trading.current.form.available).toBe('13500.5');
  expect(trading.current.orders).toEqual([]);

  await act(() => void trading.current.place());
  await expect.poll(() => trading.current.orders).toHaveLength(1);

  await act(() => trading.current.form.setIsBuy(false));
  await enter(96000, '5');
  await act(() => void trading.current.place());
  await exchange.beginScenario('deposits need identity');
  await page.getByRole('button', { name: '充币' }).click();
  await expect.element(page.getByText('充值暂未开放')).toBeVisible();
});
