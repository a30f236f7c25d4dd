import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { readCoinBalance } from '@/data/assets/accounts/CoinBalance';
import { reloadSymbols, useFullTicker } from '@/data/markets';
import { tickers } from '@/data/markets/tickers/MarketTickers';
import { selectSpotSymbol } from '@/data/spot';
import { readSpotOrder } from '@/data/spot/SpotOrder';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import '@/ui-kit/styles.css';
import { AssetCard } from './account/AssetCard';
import { orderLayout } from './orderArea/orderLayout';
import { HistoryOrderCard } from './orders/HistoryOrderCard';
import { SpotTab } from './screens/SpotTab';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('spot');
  orderLayout.set('right');
});
afterEach(() => {
  for (const overlay of openedOverlays.getState()) overlay.remove();
});

let timestamp = 0;
const view = (request: { symbol?: string; side?: string }) => (
  <SessionBoundary>
    <div style={{ height: 844 }}>
      <SpotTab request={{ symbol: '', side: '', ...request, timestamp: ++timestamp }} />
    </div>
    <OverlayHost />
  </SessionBoundary>
);

const priceField = () => page.getByRole('textbox', { name: /^价格/ });
const prices = () =>
  priceField()
    .elements()
    .map((field) => Number((field as HTMLInputElement).value));

const LastPrice = () => useFullTicker('spot', 'BTCUSDT', (ticker) => ticker?.close);

test('does not keep the price of the previous pair when a link opens another one', async () => {
  selectSpotSymbol('BTCUSDT');
  const { container, unmount } = await render(<LastPrice />);
  await expect.poll(() => Number(container.textContent)).toBeGreaterThan(10_000);
  await unmount();

  await render(view({ symbol: 'XRPUSDT', side: 'SELL' }));
  await expect.element(page.getByRole('button', { name: '卖出 XRP' })).toBeVisible();
  await expect.poll(() => prices()[0]).toBeGreaterThan(0);
  expect(prices()[0]).toBeLessThan(10);
});

test('opens the default pair and shows a message if a link contains an unknown pair', async () => {
  await render(view({ symbol: 'NOSUCHPAIR', side: 'BUY' }));
  await expect.element(page.getByText('没有该交易对，已为您打开 BTC/USDT')).toBeVisible();
  await expect.element(page.getByRole('button', { name: '买入 BTC' })).toBeVisible();
});

test('replaces a cached price with the current one, but keeps a typed price', async () => {
  selectSpotSymbol('BTCUSDT');
  const staleTicker = { close: '1.01', rose: '0', high: '1.01', low: '1.01', amount: '1' };
  tickers.spot.short.set('BTCUSDT', staleTicker);
  await render(view({}));
  await expect.poll(() => prices()[0]).toBeGreaterThan(10_000);
  await priceField().fill('5');
  await userEvent.tab();
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(prices()).toEqual([5]);
});

test('copies a tapped bid only into the form for buying', async () => {
  orderLayout.set('horizontal');
  selectSpotSymbol('XRPUSDT');
  await render(view({}));
  const bids = page.getByRole('list').first();
  await expect.poll(() => prices().every((price) => price > 0)).toBe(true);
  await priceField().nth(0).fill('1');
  await priceField().nth(1).fill('9');
  await bids.getByRole('button').first().click();
  await expect.poll(() => prices()[0]).toBeGreaterThan(1);
  expect(prices()[1]).toBe(9);
});

test('shows all decimals in the prices of cheap coins, even of delisted ones', async () => {
  const order = readSpotOrder({
    id: 1,
    symbol: 'GONE/USDT',
    side: 'BUY',
    type: 1,
    price: '0.000009871',
    volume: '25.50',
    deal_volume: '0',
    avg_price: '0',
    status: 4,
  });
  const { getByText } = await render(
    <>
      <AssetCard balance={readCoinBalance({ coinName: 'XRP', avgCost: 0.1478 })} />
      <HistoryOrderCard order={order} />
    </>,
  );
  await expect.element(getByText('0.1478', { exact: true })).toBeVisible();
  await expect.element(getByText('0.000009871')).toBeVisible();
  await expect.element(getByText('25.5', { exact: true })).toBeVisible();
});
