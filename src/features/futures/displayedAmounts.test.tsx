import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import {
  type MarginMode,
  positionList,
  selectFuturesSymbol,
  setOrderUnit,
} from '@/data/futures/account';
import { closeAllPositionsAction, loadedFuturesOrders, orderBody } from '@/data/futures/orders';
import { reloadSymbols } from '@/data/markets';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { EMPTY_FORM, type FuturesOrderForm, NO_TARGETS } from './form/FuturesOrderForm';
import { formStore } from './form/formStore';
import { openFuturesTab } from './testing/openFuturesTab';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  selectFuturesSymbol('BTCUSDT');
  setOrderUnit('coins');
});
afterEach(() => {
  for (const overlay of openedOverlays.getState()) overlay.remove();
});

const send = (path: string, body: object) => post(path, { body, read: anything });

const buy = (contracts: number, marginMode: MarginMode = 'cross') => {
  const shared = { contractId: 1, marginMode, leverage: 20, open: true } as const;
  const order = { ...shared, buy: true, type: 1, price: '200000', volume: String(contracts) };
  return send('/futures/api/order/order_create', orderBody(order));
};
const receiveMoney = () =>
  send('/spot/api/contract/co_transfer', {
    transferType: 'wallet_to_contract',
    coinSymbol: 'USDT',
    amount: 5000,
  });
const closeAll = () => {
  const { path, body } = closeAllPositionsAction([]);
  return send(path, body);
};

async function openTab(form: Partial<FuturesOrderForm> = {}) {
  formStore.setState({ ...EMPTY_FORM, ...form });
  await openFuturesTab();
}

const button = (name: string | RegExp) => page.getByRole('button', { name });
const sheet = page.getByRole('dialog');
const confirmButton = (name: string) => sheet.getByRole('button', { name, exact: true });

/** Returns the number next to a label, by default in the open sheet. */
function readNumber(label: string, container: Element | null = sheet.element()): number {
  const text = container?.textContent ?? '';
  return Number(RegExp(`${label}([\\d,.]+)`).exec(text)?.[1]?.replaceAll(',', ''));
}
async function waitForNumber(label: string): Promise<number> {
  await expect.poll(() => readNumber(label)).toBeGreaterThan(0);
  return readNumber(label);
}

const position = async () => (await positionList.load())?.[0];
const CONTRACTS_PER_COIN = 10_000;
const positionCoins = async () =>
  Number((await position())?.positionVolume ?? 0) / CONTRACTS_PER_COIN;
const orderedCoins = () =>
  Number(loadedFuturesOrders()?.orders[0]?.volume ?? 0) / CONTRACTS_PER_COIN;

/**
 * In these tests, something changes elsewhere after the user has read an amount, and before they
 * tap.
 */
test.each([
  ['money arrives meanwhile', receiveMoney],
  ['a position is closed meanwhile', closeAll],
])('orders the displayed quantity for 50 % of the maximum, even if %s', async (_, change) => {
  await buy(2000);
  await openTab({ price: '50000', ratio: 50 });
  await expect.element(button(/^买入做多/)).toHaveTextContent(/≈ \d/);
  const form = button(/^买入做多/).element().parentElement;
  await button(/^买入做多/).click();
  const displayed = await waitForNumber('数量');
  const maxBefore = readNumber('可开', form);
  await change();
  // The maximum in the form is still updated.
  await expect.poll(() => readNumber('可开', form)).toBeGreaterThan(maxBefore * 1.2);
  await confirmButton('确认开仓').click();
  await expect.poll(orderedCoins).toBeGreaterThan(0);
  // The ordered quantity may differ slightly: a loss of the cross position reduces the maximum.
  expect(Math.abs(orderedCoins() / displayed - 1)).toBeLessThan(0.05);
});

/** Opens an isolated position and expands its card. */
async function openPosition() {
  const isolated = { contractId: 1, marginModel: 2, mergeSplitFlag: 1 };
  await send('/futures/api/user/margin_model_edit_v2', isolated);
  await buy(2000, 'isolated');
  await openTab();
  await button('BTCUSDT 仓位详情').click();
}

test('adds the displayed quantity to a position, even when the balance grows', async () => {
  await openPosition();
  await button('加仓').click();
  await sheet.getByRole('slider').fill('10');
  const displayed = await waitForNumber('数量');
  const available = readNumber('可开');
  await receiveMoney();
  await expect.poll(() => readNumber('可开')).toBeGreaterThan(available + 4000);
  await confirmButton('确认').click();
  await expect.poll(positionCoins).toBeGreaterThan(0.2);
  // The price keeps moving while the order is in flight.
  expect(Math.abs((await positionCoins()) - 0.2 - displayed)).toBeLessThan(0.003);
});

test('adds the displayed margin to a position, even when the balance grows', async () => {
  await openPosition();
  await button(/^调整保证金/).click();
  const available = await waitForNumber('可用');
  await confirmButton('10%').click();
  const amount = sheet.getByRole('textbox').element() as HTMLInputElement;
  const displayed = amount.value;
  await receiveMoney();
  await expect.poll(() => readNumber('可用')).toBeGreaterThan(available + 4000);
  const before = Number((await position())?.openAmount);
  await confirmButton('增加保证金数量').click();
  await expect.poll(async () => Number((await position())?.openAmount)).toBeGreaterThan(before);
  expect(Number((await position())?.openAmount) - before).toBeCloseTo(Number(displayed), 6);
});

test('closes half of the position as displayed, even when the position grows', async () => {
  await openPosition();
  await button('部分平仓').click();
  await sheet.getByRole('slider').fill('50');
  await buy(1000, 'isolated');
  await expect.poll(() => readNumber('可平')).toBe(0.3);
  await confirmButton('确认').click();
  await expect.poll(positionCoins).toBe(0.2);
});

async function buyOneWay() {
  const oneWay = { positionModel: 1, expireTime: 14, isShowOriginNum: true, contractId: 1 };
  const otherSettings = { pcSecondConfirm: 1, coUnit: 1, positionSound: 1 };
  await send('/futures/api/user/edit_user_page_config', { ...oneWay, ...otherSettings });
  await buy(590);
}

test("closes a position in one-way mode, despite invalid targets and a bonus that doesn't allow the leverage", async () => {
  await exchange.beginScenario('trial funds', { amount: '100', leverage: '10' });
  await buyOneWay();
  const targets = { ...NO_TARGETS, takeProfit: '200000', stopLoss: '50000' };
  await openTab({ price: '60000', quantity: '0.059', targets });
  await expect.element(page.getByRole('tab', { name: '仓位 (1)' })).toBeVisible();
  await button(/^卖出做空/).click();
  await expect.element(sheet).toHaveTextContent(/平多.*此委托只会平仓/);
  await confirmButton('确认').click();
  await expect.poll(positionCoins).toBe(0);
});

test('does not open a position in one-way mode with an order that was meant to close one', async () => {
  await buyOneWay();
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    if (String(request[0]).includes('get_active_bonus')) throw new TypeError('Failed to fetch');
    return fetch(...request);
  });
  await openTab({
    price: '50000',
    quantity: '0.059',
    targets: { ...NO_TARGETS, stopLoss: '200000' },
  });
  await expect.element(page.getByRole('tab', { name: '仓位 (1)' })).toBeVisible();
  await button(/^卖出做空/).click();
  await expect.element(sheet).toHaveTextContent(/平多.*此委托只会平仓/);
  const ownMoneyNotice = sheet.getByText('暂时无法确认赠金，本单将使用本金。');
  await expect.element(ownMoneyNotice).not.toBeInTheDocument();
  await closeAll();
  await expect.element(sheet).toHaveTextContent(/开空.*止损触发价/);
  await expect.element(ownMoneyNotice).toBeVisible();
  await confirmButton('确认开仓').click();
  await expect.element(page.getByText('仓位已变更，请确认后重新下单')).toBeVisible();
  expect(await positionCoins()).toBe(0);
});

test('shows how much of an order closes and how much opens a position in one-way mode', async () => {
  await buyOneWay();
  await openTab({ price: '60000', quantity: '0.0595' });
  await expect.element(page.getByRole('tab', { name: '仓位 (1)' })).toBeVisible();
  await button(/^卖出做空/).click();
  await expect.element(sheet).toHaveTextContent('平多 0.0590 BTC，开空 0.0005 BTC');
});
