import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import {
  type FuturesPosition,
  isCompletePosition,
  keepsQuantity,
  orderConfirmations,
  positionList,
  selectFuturesSymbol,
  setOrderUnit,
  setTimeInForce,
} from '@/data/futures/account';
import {
  loadedFuturesOrders,
  orderBody,
  reloadFuturesOrders,
  setTargetsAction,
  usesBonus,
} from '@/data/futures/orders';
import { triggerOrderList } from '@/data/futures/orders/openOrders';
import { latestTicker, reloadSymbols } from '@/data/markets';
import { anything, record, text } from '@/lib/read';
import { provideToNavigation } from '@/navigation';
import { exchangeState } from '@/net/domains/exchangeState';
import { get, post } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { currentSession, hasFuturesAccount } from '@/session';
import { replaceUser } from '@/session/session';
import { signInTo } from '@/session/testing/signInTo';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { avoidDoubleTap } from '@/ui-kit/testing/avoidDoubleTap';
import { offerFuturesAccount } from './account/offerFuturesAccount';
import { EMPTY_FORM, NO_TARGETS } from './form/FuturesOrderForm';
import { formStore } from './form/formStore';
import { openFuturesTab, untilStreamConnected } from './testing/openFuturesTab';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  selectFuturesSymbol('BTCUSDT');
  setOrderUnit('coins');
  formStore.setState(EMPTY_FORM, true);
  orderConfirmations.market.set(true);
});
afterEach(() => {
  vi.restoreAllMocks();
  for (const overlay of openedOverlays.getState()) overlay.remove();
});

const ONE_WAY_SETTINGS = {
  positionModel: 1,
  expireTime: 14,
  isShowOriginNum: true,
  contractId: 1,
  pcSecondConfirm: 1,
  coUnit: 1,
  positionSound: 1,
};

const orderButton = (name: string) => page.getByRole('button', { name: RegExp(`^${name}`) });
const confirmButton = (name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true });

/** If the user taps earlier, the app asks for confirmation, see `useAreSettingsSettled`. */
const untilSettingsSettle = () => new Promise((resolve) => setTimeout(resolve, 1000));

async function buy(contracts: number): Promise<FuturesPosition> {
  const shared = {
    contractId: 1,
    marginMode: 'cross',
    leverage: 20,
    open: true,
    buy: true,
  } as const;
  const body = orderBody({ ...shared, type: 1, price: '200000', volume: String(contracts) });
  await post('/futures/api/order/order_create', { body, read: anything });
  const [position] = (await positionList.load()) ?? [];
  if (!position) throw new Error('The buy order opened no position');
  return position;
}

test('does not offer to open a futures account that was opened on the website', async () => {
  const { user } = currentSession();
  if (user) replaceUser({ ...user, openContract: 0 });
  await offerFuturesAccount();
  expect(hasFuturesAccount(currentSession())).toBe(true);
  expect(openedOverlays.getState()).toEqual([]);
});

test('offers to open a futures account to users without one, and enables the order button once it is open', async () => {
  const path = '/futures/api/user/get_user_config';
  const data = { openContract: 0 };
  await exchange.beginScenario('default', { responses: [{ path, code: '0', data, times: 99 }] });
  const { user } = currentSession();
  if (user) replaceUser({ ...user, openContract: 0 });
  provideToNavigation({ offerFuturesAccount });
  await openFuturesTab();
  const buyButton = orderButton('买入做多');
  await expect.element(page.getByText('BTCUSDT').first()).toBeVisible();
  await exchange.beginScenario('default');
  await buyButton.click();
  await expect.poll(() => hasFuturesAccount(currentSession())).toBe(true);
  await expect.element(buyButton, { timeout: 3000 }).toBeEnabled();
  expect(toastStore.getState().toast).toBeNull();
});

test('shows no error besides the maintenance notice, and enables the order button when the exchange reopens', async () => {
  await exchange.beginScenario('maintenance');
  exchangeState.setState('closed', true);
  await openFuturesTab();
  const buyButton = orderButton('买入做多');
  await expect.element(buyButton).toBeDisabled();
  // Without streams, the page retries every second. That must not make the button flicker.
  const isDisabledAndIdle = () => buyButton.element().matches(':disabled[aria-busy=false]');
  for (let check = 0; check < 30; check++) {
    expect(isDisabledAndIdle()).toBe(true);
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  expect(toastStore.getState().toast).toBeNull();
  await exchange.beginScenario('default');
  exchangeState.setState('open', true);
  await expect.element(buyButton).toBeEnabled();
});

test('calculates the value of a market order from the price at the time of the confirmation', async () => {
  formStore.setState({ ...EMPTY_FORM, type: 'market', quantity: '0.1' });
  await openFuturesTab();
  await expect.element(orderButton('买入做多')).toHaveTextContent(/≈ \d/);
  await orderButton('买入做多').click();
  const sheet = page.getByRole('dialog', { name: '确认下单' });
  await expect.element(sheet).toHaveTextContent(/预估保证金[3-6]\d\d\./);
  await exchange.beginScenario('price run', { symbol: 'BTCUSDT', price: '50000' });
  await expect.element(sheet).toHaveTextContent(/预估保证金2[45]\d\./);
  await confirmButton('确认开仓').click();
  await expect.element(page.getByText('下单成功')).toBeVisible();
  const [position] = (await positionList.load()) ?? [];
  // The price keeps moving while the order is in flight.
  expect(Math.abs(Number(position?.positionVolume) - 1000)).toBeLessThan(5);
});

test('closes a position while neither the bonus nor a live price is available', async () => {
  await buy(200);
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((...request) =>
    String(request[0]).includes('get_active_bonus') ? new Promise(() => {}) : fetch(...request),
  );
  await exchange.beginScenario('stream gap', { seconds: 600 });
  formStore.setState({ ...EMPTY_FORM, type: 'market', action: 'close', ratio: 100 });
  await openFuturesTab();
  await expect.element(page.getByRole('tab', { name: '仓位 (1)' })).toBeVisible();
  await orderButton('卖出平多').click();
  await confirmButton('确认').click();
  await expect.poll(() => positionList.load()).toEqual([]);
});

test('closes merged positions with the form, and explains where to close those that a bonus has paid for', async () => {
  await exchange.beginScenario('trial funds', { amount: '100' });
  const order = {
    contractId: 1,
    marginMode: 'cross',
    leverage: 20,
    open: true,
    buy: true,
  } as const;
  const marginSource = 'TRIAL_AND_PRINCIPAL';
  const body = orderBody({ ...order, type: 1, price: '200000', volume: '100', marginSource });
  await post('/futures/api/order/order_create', { body, read: anything });
  await buy(200);
  const volumes = async () =>
    (await positionList.load())?.map(({ positionVolume }) => positionVolume);
  expect(await volumes()).toEqual(['100', '200']);
  formStore.setState({ ...EMPTY_FORM, type: 'market', action: 'close', ratio: 100 });
  await openFuturesTab();
  await expect.element(page.getByRole('tab', { name: '仓位 (2)' })).toBeVisible();
  await orderButton('卖出平多').click();
  await expect
    .element(page.getByRole('dialog', { name: '确认下单' }))
    .toHaveTextContent('0.0200 BTC');
  await confirmButton('确认').click();
  await expect.poll(volumes).toEqual(['100']);
  formStore.setState({ ...EMPTY_FORM, type: 'market', action: 'close', ratio: 100 });
  await expect.element(page.getByRole('tab', { name: '仓位 (1)' })).toBeVisible();
  // An earlier tap would count as part of the last one.
  await expect.element(orderButton('卖出平多')).toHaveAttribute('aria-busy', 'false');
  await orderButton('卖出平多').click();
  await expect.element(page.getByText('分仓模式请在仓位上平仓')).toBeVisible();
});

/** Delays responses about the bonus until the returned function is called. */
function holdBonusResponses(): () => void {
  const { fetch } = window;
  let respond = () => {};
  const released = new Promise<void>((resolve) => {
    respond = resolve;
  });
  vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    if (String(request[0]).includes('get_active_bonus')) await released;
    return fetch(...request);
  });
  return () => respond();
}

test('shows the order immediately while the bonus is loading, and lets the user confirm it afterwards', async () => {
  const respond = holdBonusResponses();
  formStore.setState({ ...EMPTY_FORM, type: 'market', quantity: '0.01' });
  await openFuturesTab();
  await orderButton('买入做多').click();
  await expect.element(confirmButton('确认开仓')).toHaveAttribute('aria-busy', 'true');
  respond();
  await confirmButton('确认开仓').click();
  await expect.element(page.getByText('下单成功')).toBeVisible();
});

test('blocks the confirm button for a moment when a bonus appears', async () => {
  await exchange.beginScenario('super trial funds', { amount: '100' });
  const respond = holdBonusResponses();
  formStore.setState({ ...EMPTY_FORM, price: '50000', quantity: '0.016' });
  await openFuturesTab();
  await orderButton('买入做多').click();
  const confirm = confirmButton('确认开仓');
  await expect.element(confirm).toHaveAttribute('aria-busy', 'false');
  respond();
  const panel = page.getByText('保证金来源');
  await expect.poll(() => panel.elements().length, { interval: 10 }).toBe(1);
  expect(confirm.element().getAttribute('aria-busy')).toBe('true');
  await expect.element(confirm).toHaveAttribute('aria-busy', 'false');
});

test('asks for confirmation if the leverage has changed just before the tap, even if confirmations are off', async () => {
  orderConfirmations.limit.set(false);
  formStore.setState({ ...EMPTY_FORM, price: '50000', quantity: '0.016' });
  await openFuturesTab();
  await expect.element(orderButton('买入做多')).toHaveTextContent(/≈ \d/);
  await untilStreamConnected();
  const body = { contractId: 1, nowLevel: '50', sellLeverage: '50' };
  void post('/futures/api/user/level_edit', { body, read: anything });
  const changed = page.getByRole('button', { name: '调整杠杆 50X 50X' });
  await expect.poll(() => changed.elements().length, { interval: 10 }).toBe(1);
  (orderButton('买入做多').element() as HTMLElement).click();
  await expect.element(page.getByRole('dialog', { name: '确认下单' })).toHaveTextContent('50X');
  await confirmButton('确认开仓').click();
  await expect.element(page.getByText('下单成功')).toBeVisible();
  expect(orderConfirmations.limit.get()).toBe(false);
  orderConfirmations.limit.set(true);
});

test('asks for confirmation if selling would open a short position because the long one was just closed', async () => {
  await post('/futures/api/user/edit_user_page_config', { body: ONE_WAY_SETTINGS, read: anything });
  await buy(500);
  orderConfirmations.limit.set(false);
  formStore.setState({ ...EMPTY_FORM, price: '50000', quantity: '0.05' });
  await openFuturesTab();
  const positionTab = page.getByRole('tab', { name: '仓位 (1)' });
  await expect.element(positionTab).toBeVisible();
  await expect.element(orderButton('卖出做空')).toHaveTextContent(/≈ \d/);
  await untilStreamConnected();
  void post('/futures/api/order/close_all_position', { body: {}, read: anything });
  await expect.poll(() => positionTab.elements().length, { interval: 10 }).toBe(0);
  (orderButton('卖出做空').element() as HTMLElement).click();
  await expect.element(page.getByRole('dialog', { name: '确认下单' })).toHaveTextContent('开空');
  orderConfirmations.limit.set(true);
});

test.each([
  { interval: 50, responseDelay: 0 },
  { interval: 600, responseDelay: 800 },
])(
  'closes a position and opens no opposite one when the user keeps tapping every $interval ms',
  async ({ interval, responseDelay }) => {
    await post('/futures/api/user/edit_user_page_config', {
      body: ONE_WAY_SETTINGS,
      read: anything,
    });
    await buy(500);
    orderConfirmations.market.set(false);
    keepsQuantity.set(true);
    formStore.setState({ ...EMPTY_FORM, type: 'market', quantity: '0.05' });
    await openFuturesTab();
    await expect.element(orderButton('卖出做空')).toHaveTextContent(/≈ \d/);
    await untilStreamConnected();
    await untilSettingsSettle();
    const { fetch } = window;
    vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
      const response = await fetch(...request);
      if (String(request[0]).includes('order_create')) {
        await new Promise((resolve) => setTimeout(resolve, responseDelay));
      }
      return response;
    });
    const start = performance.now();
    while (performance.now() < start + responseDelay + 2_400) {
      (orderButton('卖出做空').element() as HTMLElement).click();
      await new Promise((resolve) => setTimeout(resolve, interval));
    }
    // The button shows that taps are ignored, and when they count again.
    const isBusy = () => orderButton('卖出做空').element().getAttribute('aria-busy');
    expect(isBusy()).toBe('true');
    expect(await positionList.load()).toEqual([]);
    expect(openedOverlays.getState()).toEqual([]);
    await expect.poll(isBusy, { timeout: 2_000 }).toBe('false');
    keepsQuantity.set(false);
  },
);

test('sends a refused order again if the user still taps after a second', async () => {
  orderConfirmations.limit.set(false);
  formStore.setState({ ...EMPTY_FORM, price: '40000', quantity: '0.01' });
  await openFuturesTab();
  await expect.element(orderButton('买入做多')).toHaveTextContent(/≈ \d/);
  await untilSettingsSettle();
  const { fetch } = window;
  const requestTimes: number[] = [];
  vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    if (!String(request[0]).includes('order_create')) return fetch(...request);
    requestTimes.push(performance.now());
    return Response.json({ code: '10001', msg: 'no', data: null });
  });
  const start = performance.now();
  while (requestTimes.length < 2 && performance.now() < start + 4_000) {
    (orderButton('买入做多').element() as HTMLElement).click();
    await new Promise((resolve) => setTimeout(resolve, 200));
  }
  const [first = 0, second = 0] = requestTimes;
  expect(second - first).toBeGreaterThan(900);
  orderConfirmations.limit.set(true);
});

test.each([
  ['', false],
  [' and while another closing order is open', true],
])(
  'closes a position at market in one-way mode without confirmation, even after a refused order%s',
  async (_, hasClosingOrder) => {
    await post('/futures/api/user/edit_user_page_config', {
      body: ONE_WAY_SETTINGS,
      read: anything,
    });
    await exchange.beginScenario('trial funds', { amount: '100' });
    const { id: positionId } = await buy(500);
    if (hasClosingOrder) {
      const closing = {
        contractId: 1,
        marginMode: 'cross',
        leverage: 20,
        open: false,
        buy: false,
      } as const;
      const body = orderBody({ ...closing, positionId, type: 1, price: '200000', volume: '500' });
      await post('/futures/api/order/order_create', { body, read: anything });
    }
    orderConfirmations.limit.set(false);
    orderConfirmations.market.set(false);
    formStore.setState({ ...EMPTY_FORM, price: '40000', quantity: '0.01' });
    await openFuturesTab();
    await expect.element(orderButton('买入做多')).toHaveTextContent(/≈ \d/);
    await untilSettingsSettle();
    const { fetch } = window;
    const refusing = vi
      .spyOn(window, 'fetch')
      .mockImplementation((...request) =>
        String(request[0]).includes('order_create')
          ? Promise.resolve(Response.json({ code: '10001', msg: 'Refused', data: null }))
          : fetch(...request),
      );
    await orderButton('买入做多').click();
    await expect.element(page.getByText('Refused')).toBeVisible();
    refusing.mockRestore();
    formStore.setState({ ...EMPTY_FORM, type: 'market', quantity: '0.05' });
    await expect.element(orderButton('卖出做空')).toHaveTextContent(/≈ \d/);
    await untilSettingsSettle();
    await orderButton('卖出做空').click();
    await expect.poll(() => positionList.load()).toEqual([]);
    orderConfirmations.limit.set(true);
  },
);

test('puts the quantity back into the form if the order was cancelled immediately, even if that is known only later', async () => {
  setTimeInForce('Post Only');
  formStore.setState({ ...EMPTY_FORM, price: '200000', quantity: '0.01' });
  await openFuturesTab();
  await orderButton('买入做多').click();
  const quantities: string[] = [];
  const stop = formStore.subscribe(({ quantity }) => quantities.push(quantity));
  const toasts: string[] = [];
  const stopListening = toastStore.subscribe(({ toast }) => toast && toasts.push(toast.text));
  const respond = holdResponse('history_order_list');
  await confirmButton('确认开仓').click();
  await expect.poll(() => toasts).toEqual(['下单成功']);
  respond();
  await expect
    .poll(() => toasts)
    .toEqual([
      '下单成功',
      '以 200,000 买入 0.01 BTC（合约、BTCUSDT、无止盈止损）：委托已被立即撤销，未成交',
    ]);
  expect(quantities).toEqual(['', '0.01']);
  stop();
  stopListening();
  setTimeInForce('GTC');
});

const movePrice = (price: string) =>
  exchange.beginScenario('price run', { symbol: 'BTCUSDT', price });
/** Runs `act` right before a request to `path` is sent. */
function beforeRequest(path: string, act: () => Promise<unknown>) {
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    if (String(request[0]).includes(path)) await act();
    return fetch(...request);
  });
}
const triggerOrderForm = {
  ...EMPTY_FORM,
  type: 'trigger',
  triggersMarket: true,
  quantity: '0.01',
} as const;
async function triggerPrices() {
  await reloadFuturesOrders();
  return loadedFuturesOrders().triggers.map(({ triggerPrice }) => triggerPrice);
}

test('sends a trigger order only if the price still has to move in the displayed direction', async () => {
  await movePrice('60000');
  formStore.setState({ ...triggerOrderForm, triggerPrice: '59000' });
  await openFuturesTab();
  await orderButton('卖出做空').click();
  const sheet = page.getByRole('dialog', { name: '确认下单' });
  await expect.element(sheet).toHaveTextContent('价格跌至 59,000.0');
  await movePrice('58000');
  await expect.element(page.getByText(/^58,0|^57,9/).first()).toBeVisible();
  await confirmButton('确认开仓').click();
  await expect.element(page.getByText(/价格已到达 59,000\.0/)).toBeVisible();
  expect(await triggerPrices()).toEqual([]);

  // The trigger price was typed for the other direction, so the app asks for confirmation even
  // though confirmations are off.
  orderConfirmations.trigger.set(false);
  // On a slow machine, the price can be missing for a moment. The tap then only shows a message, so
  // repeat it.
  await expect
    .poll(async () => {
      await avoidDoubleTap();
      if (!sheet.query()) await orderButton('卖出做空').click();
      return sheet.query()?.textContent;
    })
    .toContain('价格涨至 59,000.0');
  await confirmButton('确认开仓').click();
  await expect.poll(triggerPrices).toEqual(['59000']);
  orderConfirmations.trigger.set(true);
});

test('asks to confirm the direction only if the trigger price was entered before there was a last price', async () => {
  await movePrice('60000');
  orderConfirmations.trigger.set(false);
  formStore.setState({ ...triggerOrderForm, triggerPrice: '59000' });
  await openFuturesTab();
  await expect.element(orderButton('卖出做空')).toHaveTextContent(/≈ \d/);
  await orderButton('卖出做空').click();
  const sheet = page.getByRole('dialog', { name: '确认下单' });
  await expect.element(sheet).toHaveTextContent('价格跌至 59,000.0');
  await userEvent.keyboard('{Escape}');
  await expect.element(sheet).not.toBeInTheDocument();
  expect(await triggerPrices()).toEqual([]);

  await page.getByRole('textbox', { name: /^触发价/ }).fill('58000');
  await untilSettingsSettle();
  await orderButton('卖出做空').click();
  await expect.poll(triggerPrices).toEqual(['58000']);
  orderConfirmations.trigger.set(true);
});

/**
 * Places an order that is triggered when the price falls to 59,000, and opens the sheet to edit it.
 */
async function editTriggerOrder() {
  await movePrice('60000');
  const order = {
    contractId: 1,
    marginMode: 'cross',
    leverage: 20,
    open: true,
    buy: true,
  } as const;
  const body = orderBody({ ...order, type: 1, price: '59000', volume: '9', triggerPrice: '59000' });
  await post('/futures/api/order/order_create', { body, read: anything });
  await openFuturesTab();
  await page.getByRole('tab', { name: '当前委托 (1)' }).click();
  await expect.element(page.getByText(/^有效期至 \d{4}/)).toBeVisible();
  // A row that has just moved ignores taps.
  await new Promise((resolve) => setTimeout(resolve, 600));
  await page.getByRole('button', { name: '编辑' }).click();
  return page.getByRole('dialog', { name: '编辑' });
}

test('changes a trigger order only if the price still has to move in the displayed direction', async () => {
  const sheet = await editTriggerOrder();
  await sheet.getByRole('textbox', { name: '触发价' }).fill('59500');
  await expect.element(sheet).toHaveTextContent('价格跌至 59,500.0');
  await movePrice('59200');
  await expect.element(sheet).toHaveTextContent(/最新价格59,[12]/);
  await confirmButton('确认').click();
  await expect.element(page.getByText(/价格已到达 59,500\.0/)).toBeVisible();
  expect(await triggerPrices()).toEqual(['59000']);
  // The sheet then shows the new direction. The user can confirm it after a moment to read it.
  await expect.element(sheet).toHaveTextContent('价格涨至 59,500.0');
  await avoidDoubleTap();
  await confirmButton('确认').click();
  await expect.poll(triggerPrices).toEqual(['59500']);
});

test('reports if the price passes the trigger price while the change of an order is in flight', async () => {
  const sheet = await editTriggerOrder();
  await sheet.getByRole('textbox', { name: '触发价' }).fill('59500');
  await expect.element(sheet).toHaveTextContent('价格跌至 59,500.0');
  // Unlike for a new order, the response contains no order ID.
  beforeRequest('modify_trigger_order', () => movePrice('59200'));
  await confirmButton('确认').click();
  await expect.element(page.getByText(/价格已越过触发价/)).toBeVisible();
  expect(await triggerPrices()).toEqual(['59500']);
});

test.each([
  ['is in flight', 'default'],
  ['is in flight, even if its response is lost', 'lost answers'],
])(
  'reports if the price passes the trigger price while a new trigger order %s',
  async (_, scenario) => {
    await movePrice('60000');
    orderConfirmations.trigger.set(false);
    formStore.setState({ ...triggerOrderForm, triggerPrice: '59001' });
    await openFuturesTab();
    await expect.element(orderButton('卖出做空')).toHaveTextContent(/≈ \d/);
    await page.getByRole('textbox', { name: /^触发价/ }).fill('59000');
    beforeRequest('order_create', async () => {
      await movePrice('58000');
      await exchange.beginScenario(scenario, { path: '/futures/api/order/order_create' });
    });
    await untilSettingsSettle();
    // The first request for the trigger orders fails.
    vi.spyOn(triggerOrderList, 'load').mockResolvedValueOnce(null);
    await orderButton('卖出做空').click();
    await expect.element(page.getByText(/价格已越过触发价/)).toBeVisible();
    expect(await triggerPrices()).toEqual(['59000']);
    orderConfirmations.trigger.set(true);
  },
);

test('updates the limit price when the user returns to the app, but not while the order is in flight', async () => {
  await movePrice('60000');
  await buy(200);
  await openFuturesTab();
  await page.getByRole('button', { name: 'BTCUSDT 仓位详情' }).click();
  await page.getByRole('button', { name: '部分平仓' }).click();
  const sheet = page.getByRole('dialog', { name: '部分平仓' });
  const lastPrice = () => String(latestTicker({ market: 'future', symbol: 'BTCUSDT' })?.close);
  await expect.poll(lastPrice).toMatch(/^(60|59)/);
  await sheet.getByRole('button', { name: '市价' }).click();
  const price = sheet.getByRole('textbox', { name: '委托价格' });
  await expect.element(price).toHaveValue(expect.stringMatching(/^(60|59)/));
  const isHidden = vi.spyOn(document, 'hidden', 'get');
  const setHidden = (hidden: boolean) => {
    isHidden.mockReturnValue(hidden);
    document.dispatchEvent(new Event('visibilitychange'));
  };
  setHidden(true);
  await movePrice('70000');
  await expect.element(sheet).toHaveTextContent(/标记价格(70|69)/);
  setHidden(false);
  await expect.element(price).toHaveValue(expect.stringMatching(/^(70|69)/));

  const respond = holdResponse('/futures/api/order/order_create');
  await confirmButton('确认').click();
  // If the app went to the background earlier, the order wouldn't be sent.
  const requestedUrls = () => vi.mocked(window.fetch).mock.calls.map(([url]) => String(url));
  await expect.poll(() => requestedUrls().some((url) => url.includes('order_create'))).toBe(true);
  await movePrice('75000');
  setHidden(true);
  await expect.element(sheet).toHaveTextContent(/标记价格(75|74)/);
  setHidden(false);
  // The sent price stays until the outcome is known.
  await expect.element(price).toHaveValue(expect.stringMatching(/^(70|69)/));
  respond();
  await expect.element(sheet).not.toBeInTheDocument();
});

const sheetPrice = () =>
  Number(
    [...document.querySelectorAll('[role=dialog] dl')]
      .find((line) => line.querySelector('dt')?.textContent === '委托价格')
      ?.querySelector('dd')
      ?.textContent?.replace(/[^\d.]/g, ''),
  );

test('fills in the current price when the user switches back from the best price to a limit price', async () => {
  formStore.setState({ ...EMPTY_FORM, quantity: '0.01' });
  await openFuturesTab();
  const bestPrice = page.getByRole('button', { name: 'BBO', exact: true });
  await expect.poll(() => Number(formStore.getState().price)).toBeGreaterThan(60_000);
  await bestPrice.click();
  await movePrice('70000');
  await expect.element(page.getByText(/^(69|70),\d/).first()).toBeVisible();
  await bestPrice.click();
  await orderButton('买入做多').click();
  await expect.poll(() => Math.round(sheetPrice() / 1000)).toBe(70);
});

test('does not place an order at the best price of a stale order book', async () => {
  formStore.setState({ ...EMPTY_FORM, usesBestPrice: true, quantity: '0.01' });
  const { unmount } = await openFuturesTab();
  await expect.element(orderButton('买入做多')).toHaveTextContent(/≈ \d/);
  await unmount();
  await movePrice('70000');
  const { send } = WebSocket.prototype;
  const heldMessages: (() => void)[] = [];
  vi.spyOn(WebSocket.prototype, 'send').mockImplementation(function (this: WebSocket, text) {
    if (String(text).includes('_depth_')) heldMessages.push(() => send.call(this, text));
    else send.call(this, text);
  });
  await openFuturesTab();
  await expect.element(page.getByText(/^(70,0|69,9)/).first()).toBeVisible();
  await orderButton('买入做多').click();
  await expect.element(page.getByText('暂无行情价格，请稍后再试')).toBeVisible();
  for (const sendMessage of heldMessages) sendMessage();
  await expect.element(orderButton('买入做多')).toHaveTextContent(/≈ (69|70)\d\./);
});

test('switches the form from closing to opening when a link asks to buy', async () => {
  formStore.setState({ ...EMPTY_FORM, type: 'market', action: 'close', ratio: 100 });
  await openFuturesTab({ symbol: 'BTCUSDT', side: 'BUY', timestamp: 1 });
  await expect.element(orderButton('买入做多')).toBeVisible();
  expect(formStore.getState()).toMatchObject({ action: 'open', ratio: 0 });
});

test("does not use the user's own money without asking after a bonus was withdrawn", async () => {
  await exchange.beginScenario('trial funds', { amount: '100' });
  orderConfirmations.limit.set(false);
  formStore.setState({ ...EMPTY_FORM, price: '50000', quantity: '0.016' });
  await openFuturesTab();
  await expect.element(page.getByText(/^3,100\.0+ USDT/)).toBeVisible();
  const respond = holdBonusResponses();
  const body = { transferType: 'contract_to_wallet', coinSymbol: 'USDT', amount: 100 };
  await post('/spot/api/contract/co_transfer', { body, read: anything });
  await untilSettingsSettle();
  await orderButton('买入做多').click();
  await expect.element(page.getByText('赠金不支持该合约或杠杆倍数')).toBeVisible();
  respond();
  await expect.element(page.getByText(/^2,900\.0+ USDT/)).toBeVisible();
  // Long enough for the new settings to count as read. The only reason left to ask is that this
  // order would be paid differently from the refused one.
  await new Promise((resolve) => setTimeout(resolve, 1000));
  await orderButton('卖出做空').click();
  await expect.element(page.getByRole('dialog', { name: '确认下单' })).toBeVisible();
  orderConfirmations.limit.set(true);
});

test.each([
  ['valid', '下单成功'],
  ['invalid', '赠金已失效，请确认后重新下单'],
  ['slow response', '下单成功'],
  ['no response', '网络请求失败'],
])('asks the exchange whether an expired bonus still pays: %s', async (state, message) => {
  await exchange.beginScenario('trial funds', { amount: '100' });
  orderConfirmations.limit.set(false);
  formStore.setState({ ...EMPTY_FORM, price: '50000', quantity: '0.016' });
  const { fetch } = window;
  let bonusState = 'valid';
  vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    const response = await fetch(...request);
    if (!String(request[0]).includes('get_active_bonus')) return response;
    if (bonusState === 'no response') throw new TypeError('Failed to fetch');
    // Longer than the usual limit for a check before sending. Checks that decide about money get
    // more time.
    if (bonusState === 'slow response') await new Promise((resolve) => setTimeout(resolve, 2500));
    const { data, ...rest } = await response.json();
    return Response.json({
      ...rest,
      data: bonusState === 'invalid' ? null : { ...data, expireAt: 1 },
    });
  });
  await openFuturesTab();
  await expect.element(page.getByText(/^3,100\.0+ USDT/)).toBeVisible();
  await untilSettingsSettle();
  bonusState = state;
  await orderButton('买入做多').click();
  await expect.element(page.getByText(message), { timeout: 5000 }).toBeVisible();
  if (state === 'no response') {
    // The user's own money pays only if they agree.
    await untilSettingsSettle();
    await orderButton('买入做多').click();
    await expect.element(page.getByText('暂时无法确认赠金，本单将使用本金。')).toBeVisible();
    await confirmButton('确认开仓').click();
    await expect.element(page.getByText('下单成功')).toBeVisible();
  }
  orderConfirmations.limit.set(true);
});

test('updates the available bonus in the form when another device has used part of it', async () => {
  await exchange.beginScenario('trading bonus', { amount: '100' });
  await openFuturesTab();
  const fullBonus = page.getByText(/^100\.0+ USDT/);
  await expect.element(fullBonus.first()).toBeVisible();
  await untilStreamConnected();
  const order = {
    contractId: 1,
    marginMode: 'cross',
    leverage: 20,
    open: true,
    buy: true,
  } as const;
  const marginSource = 'TRADING_BONUS';
  const body = orderBody({ ...order, type: 1, price: '50000', volume: '100', marginSource });
  await post('/futures/api/order/order_create', { body, read: anything });
  await expect.poll(() => fullBonus.elements()).toEqual([]);
});

test('warns that a stop loss may replace the one of a separate position if trial funds pay', async () => {
  await exchange.beginScenario('futures positions');
  await exchange.beginScenario('trial funds', { amount: '100' });
  const targets = { ...NO_TARGETS, takeProfit: '900', stopLoss: '10', isPart: false };
  formStore.setState({ ...EMPTY_FORM, targets });
  await openFuturesTab({ symbol: 'SOLUSDT', side: 'BUY', timestamp: 1 });
  formStore.setState({ ...EMPTY_FORM, targets });
  await expect.element(page.getByText('若此委托是为已有仓位加仓')).toBeVisible();
});

test('uses trial funds without asking in one-way mode', async () => {
  await post('/futures/api/user/edit_user_page_config', { body: ONE_WAY_SETTINGS, read: anything });
  await exchange.beginScenario('trial funds', { amount: '100' });
  formStore.setState({ ...EMPTY_FORM, price: '50000', quantity: '0.016' });
  await openFuturesTab();
  await expect.element(page.getByText(/^3,100\.0+ USDT/)).toBeVisible();
  await orderButton('买入做多').click();
  await expect.element(page.getByRole('dialog')).not.toHaveTextContent('保证金来源');
  // If the user has chosen to pay with their own money, the sheet offers the choice, and they can
  // change it repeatedly.
  usesBonus.set(false);
  await confirmButton('赠金+本金').click();
  await confirmButton('本金').click();
  await confirmButton('赠金+本金').click();
  await confirmButton('确认开仓').click();
  await expect.element(page.getByText('下单成功')).toBeVisible();
  const read = record({ frozenAmount: text });
  const { data } = await get('/futures/api/api/bonus/get_active_bonus', { read });
  expect(data?.frozenAmount).toBe('20');
});

test('selects an order kind that has orders when the user opens the list of open orders', async () => {
  await buy(200);
  const [position] = (await positionList.load()) ?? [];
  if (!position || !isCompletePosition(position))
    throw new Error('The exchange sent no complete position');
  const stop = { kind: 'stopLoss', triggerPrice: '50000', basis: 'latest', price: null } as const;
  const { path, body } = setTargetsAction(position, [{ ...stop, volume: '0', isForPart: false }]);
  await post(path, { body, read: anything });
  await openFuturesTab();
  await page.getByRole('tab', { name: '当前委托 (1)' }).click();
  await expect.element(page.getByText('50,000.0')).toBeVisible();
});

test('updates profits while the streams are disconnected', async () => {
  await buy(2000);
  await openFuturesTab();
  const profit = () =>
    Number(document.querySelector('li dd')?.textContent?.replaceAll(',', '') ?? 'none');
  await expect.element(page.getByRole('button', { name: 'BTCUSDT 仓位详情' })).toBeVisible();
  await expect.poll(profit).toBeLessThan(1000);
  await exchange.beginScenario('stream gap', { seconds: 600 });
  await exchange.beginScenario('price run', { symbol: 'BTCUSDT', price: '200000' });
  await expect.poll(profit).toBeGreaterThan(1500);
});

test.each([
  ['one-way mode', 'edit_user_page_config', ONE_WAY_SETTINGS],
  [
    'separate positions',
    'margin_model_edit_v2',
    { contractId: 1, marginModel: 1, mergeSplitFlag: 2 },
  ],
])(
  "clears a closing order from the form after a change to %s, so that it can't open a position",
  async (_, path, body) => {
    formStore.setState({ ...EMPTY_FORM, action: 'close', ratio: 100 });
    await openFuturesTab();
    await expect.element(orderButton('卖出平多')).toBeVisible();
    await untilStreamConnected();
    await post(`/futures/api/user/${path}`, { body, read: anything });
    await expect.element(orderButton('卖出做空')).toBeVisible();
    expect(formStore.getState()).toMatchObject({ action: 'open', ratio: 0, quantity: '' });
  },
);

test('closes only one position when quick taps hit the next one that moves up', async () => {
  orderConfirmations.closeAll.set(false);
  await exchange.beginScenario('futures positions');
  await openFuturesTab();
  const count = async () => (await positionList.load())?.length;
  const initialCount = (await count()) ?? 0;
  await page.getByRole('button', { name: 'BTCUSDT 仓位详情' }).click();
  await page.getByRole('button', { name: 'ETHUSDT 仓位详情' }).first().click();
  const closeButtons = page.getByRole('button', { name: '市价全平' });
  await expect.poll(() => closeButtons.elements().length).toBe(2);
  // Taps right when the next position moves up.
  const tapped = new Promise<void>((resolve) => {
    const observer = new MutationObserver(() => {
      const [next, ...others] = closeButtons.elements();
      if (!next || others.length > 0) return;
      observer.disconnect();
      const tap = { bubbles: true, cancelable: true, detail: 1 };
      for (let taps = 0; taps < 3; taps++) next.dispatchEvent(new MouseEvent('click', tap));
      resolve();
    });
    observer.observe(document.body, { childList: true, subtree: true });
  });
  await closeButtons.first().click();
  await tapped;
  expect(await count()).toBe(initialCount - 1);
  await avoidDoubleTap();
  await closeButtons.click();
  await expect.poll(count).toBe(initialCount - 2);
});
