/*
 * Opens the chart screen in a browser, against a test exchange, and works it as a user does: by
 * swiping, tapping and placing orders. Each test gets its exchange, session and market data from
 * `beforeEach`, and `afterEach` stops the market data. Results arrive asynchronously, so the tests
 * poll the address, the page or the streams before they go on. Buttons are found by their Chinese
 * labels, so the app has to run in that language.
 */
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
import { initSession } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { ChartController } from '@/ui-kit/chart/ChartController';
import { centrePointOf, drag } from '@/ui-kit/testing/drag';
import { type ProChartProps, provideProChart, setChartEdition } from '../edition/chartEdition';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let stop = () => {};
beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  initSession();
  stop = startMarkets();
});
afterEach(() => stop());

const openSymbol = (market: string, symbol: string) =>
  openApp(`/coinKline/${market}?symbol=${symbol}`);

const heading = (text: string) => page.getByRole('heading', { name: text });
/**
 * Missing text gives `NaN`, and `64,250` gives 64250. `NaN` fails the price check of the order
 * book test, so a row without a buy price is noticed.
 */
const parseNumber = (text: string | null | undefined) => Number(text?.replaceAll(',', ''));

test('changes to the next symbol when the user swipes the name, and lets them choose any symbol after a tap', async () => {
  await openSymbol('spot', 'BTCUSDT');
  await expect.element(heading('BTC/USDT')).toBeVisible();
  const title = heading('BTC/USDT').element();
  await drag([centrePointOf(title, 0, 10), centrePointOf(title, 0, -30)], { pause: 100 });
  await expect.poll(() => location.search).toContain('ETHUSDT');
  await expect.element(heading('ETH/USDT')).toBeVisible();
  expect(currentSpotSymbol()).toBe('ETHUSDT');

  // Enlarges the chart, so that the last line can prove that another symbol starts with the normal
  // layout.
  await page.getByRole('button', { name: '放大图表' }).click();
  await expect.element(page.getByText('24h 最高价')).not.toBeInViewport();
  await heading('ETH/USDT').getByRole('button').click();
  await page.getByRole('dialog').getByRole('tab', { name: '合约' }).click();
  await page.getByRole('dialog').getByRole('button', { name: /^SOL/ }).first().click();
  await expect.poll(() => location.pathname).toBe('/coinKline/future');
  await expect.element(heading('SOLUSDT')).toBeVisible();
  await expect.element(page.getByText('24h 最高价')).toBeInViewport();
});

test("opens the trade page with the symbol in the title, even if the chart hasn't changed yet", async () => {
  await openSymbol('spot', 'BTCUSDT');
  await expect.element(heading('BTC/USDT')).toBeVisible();
  const title = heading('BTC/USDT').element();
  await drag([centrePointOf(title, 0, 10), centrePointOf(title, 0, -30)], { pause: 100 });
  await expect.element(heading('ETH/USDT')).toBeVisible();
  // Checked once, without polling: the title is ahead of the address only for a short while, and
  // the tap has to fall into it.
  expect(location.search).toContain('BTCUSDT');
  await page.getByRole('button', { name: '买入', exact: true }).click();
  await expect.poll(() => currentSpotSymbol()).toBe('ETHUSDT');
});

/**
 * Orders that the exchange is expected to fill at once. The spot order is also the base for one
 * with a price that stays open.
 */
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
  ['spot', 'portrait'],
  ['spot', 'landscape'],
  ['future', 'portrait'],
] as const)(
  'marks a %s order on the %s chart as soon as it is filled',
  async (market, orientation) => {
    await signInTo(exchange);
    // The screen creates its own controller, so the method is watched on the prototype. Calls left
    // from an earlier case are cleared, or they could end the first wait too soon.
    const marks = vi.spyOn(ChartController.prototype, 'setTradeMarks');
    marks.mockClear();
    await openSymbol(market, 'BTCUSDT');
    if (orientation === 'landscape') {
      await page.getByRole('button', { name: '全屏' }).click();
      await expect.poll(() => location.pathname).toBe('/landscapeKlineScreen');
    }
    // Waits until the chart has received marks for the first time, even if there are none.
    await expect.poll(() => marks.mock.lastCall?.[0].length).toBeGreaterThanOrEqual(0);
    const stream = market === 'spot' ? spotPrivateStream : futuresPrivateStream;
    // An order placed before the stream is connected could be filled unnoticed.
    await vi.waitFor(() => expect(stream.connected.getState()).toBe(true));
    // The account may already have trades, so the test expects one more mark instead of a fixed
    // number.
    const before = marks.mock.lastCall?.[0].length ?? 0;
    const { path, body } = ORDERS[market];
    await post(path, { body, headers: { timestamp: String(Date.now()) }, read: anything });
    await expect.poll(() => marks.mock.lastCall?.[0].length).toBe(before + 1);
  },
);

test('shows the correct number of open orders after the user leaves a chart', async () => {
  await signInTo(exchange);
  const send = (path: string, body: object) =>
    post(`/spot/api/order/${path}`, {
      body,
      headers: { timestamp: String(Date.now()) },
      read: anything,
    });
  const order = { ...ORDERS.spot.body, type: '1', price: '40000', volume: '0.01' };
  await send('create', order);
  // The answer to the second order is its ID, which is cancelled later. The first one stays open,
  // so the count goes from 2 to 1.
  const { data } = await send('create', order);
  await openSymbol('spot', 'BTCUSDT');
  await expect.poll(() => spotPrivateStream.connected.getState()).toBe(true);
  await page.getByRole('button', { name: '买入', exact: true }).click();
  const tab = (count: number) => page.getByRole('tab', { name: `当前委托 (${count})` });
  await expect.element(tab(2)).toBeVisible();

  void push('/coinKline/spot', { symbol: 'BTCUSDT' });
  await expect.element(heading('BTC/USDT')).toBeVisible();
  // The order must be cancelled while the tab is gone. Otherwise the test wouldn't show that the
  // count is correct on return.
  await expect.poll(() => tab(2).query()).toBeNull();
  await send('cancel', { symbol: 'btcusdt', orderId: String(data) });
  history.back();
  await expect.element(tab(1)).toBeVisible();
});

test("shows an error if the symbols can't be loaded, and loads them when the user retries", async () => {
  // Ends the market updates before the network is cut. `afterEach` calls `stop` a second time.
  stop();
  await exchange.beginScenario('no network');
  // A pending request would still load the symbols.
  await reloadSymbols('future');
  // Empties the table by hand, because symbols may have been loaded before the network was cut.
  symbolTables.future.setState({ status: 'failed', bySymbol: new Map() });
  const chart = page.getByRole('img', { name: 'K线图' });
  await openSymbol('future', 'DOGEUSDT');
  await expect.element(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  expect(chart.query()).toBeNull();
  await exchange.beginScenario('default');
  await page.getByRole('button', { name: '重新加载' }).click();
  await expect.element(chart).toBeVisible();
});

test('swaps latest price and mark price when the user chooses the mark price', async () => {
  await openSymbol('future', 'BTCUSDT');
  await page.getByRole('button', { name: '最新价格' }).click();
  await page.getByRole('menuitem', { name: '标记价格' }).click();
  // The two prices trade places: the chosen one becomes the button, and the latest price moves to
  // a line with its label and value.
  await expect.element(page.getByText(/^最新价格 [\d,.]+$/)).toBeVisible();
  await expect.element(page.getByRole('button', { name: '标记价格' })).toBeVisible();
});

test('shows only one side of the order book, grouped by the chosen price step', async () => {
  await openSymbol('spot', 'BTCUSDT');
  const rows = () => page.getByRole('tabpanel').getByRole('listitem').elements();
  await expect.poll(() => rows().length).toBeGreaterThan(0);
  await page.getByRole('button', { name: '买盘', exact: true }).click();
  // The button shows the current step of 0.01. With a step of 10, each price has to be divisible
  // by 10.
  await page.getByRole('button', { name: '0.01' }).click();
  await page.getByRole('dialog').getByText('10', { exact: true }).click();
  const prices = () =>
    rows().map((row) => parseNumber(row.querySelector('.text-rise')?.textContent));
  // Rows of the old step or the sell side may still be there at first. They fail the check and
  // keep the poll waiting.
  await expect
    .poll(() => prices().length > 2 && prices().every((price) => price % 10 === 0))
    .toBe(true);
  expect(prices()).toEqual(prices().toSorted((first, second) => second - first));
});

test('switches to the pro chart and back, and covers the page meanwhile', async () => {
  await openSymbol('spot', 'BTCUSDT');
  await expect.element(heading('BTC/USDT')).toBeVisible();
  // `onShown` hangs on a click that the test never makes, so the cover has to disappear without
  // it.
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
  setChartEdition('basicEdition');
  await expect.poll(() => document.querySelector('canvas')).not.toBeNull();

  // If the script fails to load, the retry button requests it again.
  provideProChart(load.mockRejectedValueOnce(new TypeError('Failed to fetch')));
  // Only the first load is rejected. The retry falls back to the function given to `vi.fn` and
  // gets the button.
  setChartEdition('tradingView');
  await page.getByRole('button', { name: '重试' }).click();
  await expect.element(page.getByText('pro chart of BTCUSDT')).toBeVisible();
  // The edition is set outside the screen, so it is put back for whatever runs next.
  setChartEdition('basicEdition');
});
