import { QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { beforeAll, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { setMarketSort, startMarkets } from '@/data/markets';
import { addFavourites, startFavourites } from '@/data/markets/favourites';
import { createQueryClient } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { completeSignIn, initSession } from '@/session';
import { symbolTables } from '../symbols/symbolTables';
import { tabListKey, toHomeListConfig, toTabListConfig, useMarketTabs, useTabList } from '.';
import type { TabListConfig, TabsPage } from './TabListConfig';

let exchange: Awaited<ReturnType<typeof openExchange>>;
beforeAll(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  initSession();
  startMarkets();
  startFavourites();
});

async function openTab(
  parent: string,
  child: string,
  page: TabsPage = 'market',
  overrides: Partial<TabListConfig> = {},
) {
  const client = createQueryClient();
  const wrapper = ({ children }: { readonly children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const tabs = await renderHook(() => useMarketTabs(page), { wrapper });
  await expect.poll(() => tabs.result.current.data).toBeDefined();
  const parentTab = tabs.result.current.data?.find(({ title }) => title === parent);
  const childTab = parentTab?.children.find(({ title }) => title === child);
  if (!parentTab || !childTab) throw new Error(`There is no tab ${child} below ${parent}`);
  const list = {
    ...(page === 'home' ? toHomeListConfig : toTabListConfig)(parentTab, childTab),
    ...overrides,
  };
  const { result } = await renderHook(() => useTabList(list), { wrapper });
  const symbols = () => result.current.items.map(({ symbol }) => symbol);
  return { list, result, symbols };
}

test('shows all traded symbols on a tab with a ranking rule, ranked by live prices', async () => {
  const { result, symbols, list } = await openTab('加密货币', '现货');
  await expect.poll(() => symbols().slice(0, 2)).toEqual(['BTCUSDT', 'ETHUSDT']);
  expect(result.current.status).toBe('ready');
  expect(symbols().length).toBeGreaterThan(40);
  setMarketSort(tabListKey(list), 'Name_Descending');
  await expect.poll(() => symbols()).toEqual(symbols().toSorted().reverse());
});

test("shows the exchange's symbols and display names on a TradFi tab", async () => {
  const { result } = await openTab('传统金融', '股票');
  await expect.poll(() => result.current.items.length).toBeGreaterThan(3);
  expect(result.current.items[0]).toMatchObject({
    market: 'future',
    displayName: expect.stringMatching(/\w/),
  });
});

test("hides the pinned symbols on the home page while the others can't be loaded", async () => {
  const { result, symbols } = await openTab('热门', '现货', 'home');
  await expect.poll(symbols).toHaveLength(10);
  symbolTables.spot.setState({ status: 'failed', bySymbol: new Map() });
  await expect.poll(() => result.current).toMatchObject({ status: 'failed', items: [] });
  expect(await result.current.reload()).toBe(true);
  await expect.poll(symbols).toHaveLength(10);
});

test('shows favourites only to signed-in users, and recommends symbols to those who have none', async () => {
  const { result, symbols } = await openTab('自选', '现货');
  expect(result.current.status).toBe('guest');
  await completeSignIn(await exchange.signIn());
  await expect.poll(() => result.current.isRecommended).toBe(true);
  expect(symbols()).toHaveLength(6);
  const emptyTab = await openTab('加密货币', '现货', 'market', { fixedType: 'WATCHLIST' });
  await expect.poll(() => emptyTab.result.current.status).toBe('ready');
  expect(emptyTab.result.current).toMatchObject({ items: [], isRecommended: false });

  await addFavourites('spot', ['SOLUSDT', 'ADAUSDT']);
  await expect.poll(symbols).toEqual(['SOLUSDT', 'ADAUSDT']);
  expect(result.current).toMatchObject({ status: 'ready', isRecommended: false });
});
