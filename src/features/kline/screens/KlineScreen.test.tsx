import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { reloadSymbols, startMarkets } from '@/data/markets';
import { symbolTables } from '@/data/markets/symbols/symbolTables';
import { currentSpotSymbol } from '@/data/spot';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { futuresPrivateStream, spotPrivateStream } from '@/net/streams';
import { startSession } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { ChartController } from '@/ui-kit/chart/ChartController';
import { at, drag } from '@/ui-kit/testing/drag';
import { chooseChartEdition, type ProChartProps, provideProChart } from '../edition/chartEdition';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let stop = () => {};
beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  startSession();
  stop = startMarkets();
});
afterEach(() => stop());

const openSymbol = (market: string, symbol: string) =>
  openApp(`/coinKline/${market}?symbol=${symbol}`);

const heading = (text: string) => page.getByRole('heading', { name: text });
const numberIn = (text: string | null | undefined) => Number(text?.replaceAll(',', ''));

test('a push on the name turns to the next symbol, a tap chooses any', async () => {
  await openSymbol('spot', 'BTCUSDT');
  await expect.element(heading('BTC/USDT')).toBeVisible();
  const title = heading('BTC/USDT').element();
  await drag([at(title, 0, 10), at(title, 0, -30)], { pause: 100 });
  await expect.poll(() => location.search).toContain('ETHUSDT');
  await expect.element(heading('ETH/USDT')).toBeVisible();
  expect(currentSpotSymbol()).toBe('ETHUSDT');

  await page.getByRole('button', { name: '放大图表' }).click();
  await expect.element(page.getByText('24h 最高价')).not.toBeInViewport();
  await heading('ETH/USDT').getByRole('button').click();
  await page.getByRole('dialog').getByRole('tab', { name: '合约' }).click();
  await page.getByRole('dialog').getByRole('button', { name: /^SOL/ }).first().click();
  await expect.poll(() => location.pathname).toBe('/coinKline/future');
  await expect.element(heading('SOLUSDT')).toBeVisible();
  await expect.element(page.getByText('24h 最高价')).toBeInViewport();
});

test('while the name turns, "buy" leads to what is named', async () => {
  await openSymbol('spot', 'BTCUSDT');
  await expect.element(heading('BTC/USDT')).toBeVisible();
  const title = heading('BTC/USDT').element();
  await drag([at(title, 0, 10), at(title, 0, -30)], { pause: 100 });
  await expect.element(heading('ETH/USDT')).toBeVisible();
  expect(location.search).toContain('BTCUSDT');
  await page.getByRole('button', { name: '买入', exact: true }).click();
  await expect.poll(() => currentSpotSymbol()).toBe('ETHUSDT');
});

const ORDERS = {
  spot: {
    path: '/spot/api/order/create',
    body: { symbol: 'BTCUSDT', side: 'BUY', type: '2', price: null, volume: '100' },
  },
  future: {
    path: '/futures/api/order/order_create',
    body: {
      contractId: 1,
      positionType: 1,
      open: 'OPEN',
      side: 'BUY',
      leverageLevel: 20,
      price: 0,
      volume: '1000',
      orderUnit: 1,
      type: 2,
      isConditionOrder: false,
      isOto: false,
    },
  },
} as const;

test.each([
  ['spot', 'on the page'],
  ['spot', 'on the whole screen'],
  ['future', 'on the page'],
] as const)(
  'a %s order is marked on the chart as soon as it is filled, %s',
  async (market, place) => {
    await signInTo(exchange);
    const marks = vi.spyOn(ChartController.prototype, 'setTradeMarks');
    marks.mockClear();
    await openSymbol(market, 'BTCUSDT');
    if (place === 'on the whole screen') {
      await page.getByRole('button', { name: '全屏' }).click();
      await expect.poll(() => location.pathname).toBe('/landscapeKlineScreen');
    }
    await expect.poll(() => marks.mock.lastCall?.[0].length).toBeGreaterThanOrEqual(0);
    const stream = market === 'spot' ? spotPrivateStream : futuresPrivateStream;
    await vi.waitFor(() => expect(stream.connected.getState()).toBe(true));
    const before = marks.mock.lastCall?.[0].length ?? 0;
    const { path, body } = ORDERS[market];
    await post(path, { body, headers: { timestamp: String(Date.now()) }, read: anything });
    await expect.poll(() => marks.mock.lastCall?.[0].length).toBe(before + 1);
  },
);

test('open orders are right after a chart, also when it was opened first', async () => {
  await signInTo(exchange);
  const send = (path: string, body: object) =>
    post(`/spot/api/order/${path}`, {
      body,
      headers: { timestamp: String(Date.now()) },
      read: anything,
    });
  const order = { ...ORDERS.spot.body, type: '1', price: '40000', volume: '0.01' };
  await send('create', order);
  const { data } = await send('create', order);
  await openSymbol('spot', 'BTCUSDT');
  await expect.poll(() => spotPrivateStream.connected.getState()).toBe(true);
  await page.getByRole('button', { name: '买入', exact: true }).click();
  const tab = (count: number) => page.getByRole('tab', { name: `当前委托 (${count})` });
  await expect.element(tab(2)).toBeVisible();

  void push('/coinKline/spot', { symbol: 'BTCUSDT' });
  await expect.element(heading('BTC/USDT')).toBeVisible();
  await expect.poll(() => tab(2).query()).toBeNull();
  await send('cancel', { symbol: 'btcusdt', orderId: String(data) });
  history.back();
  await expect.element(tab(1)).toBeVisible();
});

test('without the symbols the page says so, and loads them at another try', async () => {
  stop();
  await exchange.begin('no network');
  // One that is still under way would bring them.
  await reloadSymbols('future');
  symbolTables.future.setState({ status: 'failed', bySymbol: new Map() });
  const chart = page.getByRole('img', { name: 'K线图' });
  await openSymbol('future', 'DOGEUSDT');
  await expect.element(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  expect(chart.query()).toBeNull();
  await exchange.begin('default');
  await page.getByRole('button', { name: '重新加载' }).click();
  await expect.element(chart).toBeVisible();
});

test('the mark price takes the place of the last one, for the next contract too', async () => {
  await openSymbol('future', 'BTCUSDT');
  await page.getByRole('button', { name: '最新价格' }).click();
  await page.getByRole('menuitem', { name: '标记价格' }).click();
  await expect.element(page.getByText(/^最新价格 [\d,.]+$/)).toBeVisible();
  await expect.element(page.getByRole('button', { name: '标记价格' })).toBeVisible();
});

test('the order book shows one side, merged to a wider step', async () => {
  await openSymbol('spot', 'BTCUSDT');
  const rows = () => page.getByRole('tabpanel').getByRole('listitem').elements();
  await expect.poll(() => rows().length).toBeGreaterThan(0);
  await page.getByRole('button', { name: '买盘', exact: true }).click();
  await page.getByRole('button', { name: '0.01' }).click();
  await page.getByRole('dialog').getByText('10', { exact: true }).click();
  const prices = () => rows().map((row) => numberIn(row.querySelector('.text-rise')?.textContent));
  await expect
    .poll(() => prices().length > 2 && prices().every((price) => price % 10 === 0))
    .toBe(true);
  expect(prices()).toEqual(prices().toSorted((one, other) => other - one));
});

test('the pro chart can be changed to, and back, under a cover', async () => {
  await openSymbol('spot', 'BTCUSDT');
  await expect.element(heading('BTC/USDT')).toBeVisible();
  const load = vi.fn(async () => ({ symbol, onShown }: ProChartProps) => (
    <button type="button" onClick={onShown}>
      pro chart of {symbol}
    </button>
  ));
  provideProChart(load);
  await page.getByRole('button', { name: '基础版' }).click();
  await expect.element(page.getByText('pro chart of BTCUSDT')).toBeInTheDocument();
  expect(document.querySelector('.edition-cover')).not.toBeNull();
  await expect.poll(() => document.querySelector('.edition-cover')).toBeNull();
  chooseChartEdition('basicEdition');
  await expect.poll(() => document.querySelector('canvas')).not.toBeNull();

  // Where its script is lost, another try asks for it anew.
  provideProChart(load.mockRejectedValueOnce(new TypeError('Failed to fetch')));
  chooseChartEdition('tradingView');
  await page.getByRole('button', { name: '重试' }).click();
  await expect.element(page.getByText('pro chart of BTCUSDT')).toBeVisible();
  chooseChartEdition('basicEdition');
});
