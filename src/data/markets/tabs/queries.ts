import { queryOptions, useQuery } from '@tanstack/react-query';
import { rememberedQuery } from '@/data/remembered';
import { dataOrThrow, get, untilLoaded } from '@/net/http';
import { type LocaleTag, useAppLocale } from '@/texts';
import { type MarketTab, readTabs } from './MarketTab';
import type { TabsPage } from './TabList';
import { readTradfiBanner } from './TradfiBanner';
import { readTabSymbols } from './tabItems';

const FRESH_TIME_MS = 60_000;

const PAGES: Readonly<Record<TabsPage, Record<'tabs' | 'symbols' | 'tabId' | 'kept', string>>> = {
  market: {
    tabs: '/spot/api/index-market/tabs',
    symbols: '/spot/api/index-market/symbols',
    tabId: 'tabId',
    kept: 'index',
  },
  home: {
    tabs: '/spot/api/home-market/list',
    symbols: '/spot/api/home-market/symbols',
    tabId: 'tagId',
    kept: 'home',
  },
};

async function fetchTabs(page: TabsPage, locale: LocaleTag) {
  const result = await get(PAGES[page].tabs, { read: readTabs });
  // Without a number or a title a tab isn't meant to be seen.
  const tabs = dataOrThrow(result, []).filter(({ id, title }) => id > 0 && title !== '');
  const ordered = page === 'home' ? inHomeOrder(tabs) : tabs;
  return locale === 'ru-RU' ? withRussianTitles(ordered) : ordered;
}

const bySort = (one: MarketTab, other: MarketTab) => one.sort - other.sort;
const isOwn = ({ dataType, fixedType }: MarketTab) => [dataType, fixedType].includes('WATCHLIST');

/** The user's own lists stand first. */
const inHomeOrder = (tabs: readonly MarketTab[]): readonly MarketTab[] =>
  tabs
    .toSorted((one, other) => Number(isOwn(other)) - Number(isOwn(one)) || bySort(one, other))
    .map((tab) => ({ ...tab, children: tab.children.toSorted(bySort) }));

/** The tabs of a page; their titles come in the language of the app. */
const marketTabsQuery = (page: TabsPage, locale: LocaleTag) =>
  queryOptions({
    queryKey: ['marketTabs', page, locale],
    ...rememberedQuery(`market_${PAGES[page].kept}_tabs_${locale}`, readTabs, () =>
      fetchTabs(page, locale),
    ),
    staleTime: FRESH_TIME_MS,
  });

/** The tabs of the market screen or of the home page, each with those below it. */
export const useMarketTabs = (page: TabsPage = 'market') =>
  useQuery({ ...marketTabsQuery(page, useAppLocale()), ...untilLoaded });

export const tabSymbolsQuery = ({ page, id }: { readonly page: TabsPage; readonly id: number }) =>
  queryOptions({
    queryKey: ['marketTabs', page, 'symbols', id],
    ...rememberedQuery(`market_${PAGES[page].kept}_symbols_${id}`, readTabSymbols, async () =>
      dataOrThrow(
        await get(PAGES[page].symbols, {
          query: { [PAGES[page].tabId]: id },
          read: readTabSymbols,
        }),
      ),
    ),
    staleTime: FRESH_TIME_MS,
  });

/** Whether the stock market is open, and how it does today. */
export const tradfiBannerQuery = (tabId: number) =>
  queryOptions({
    queryKey: ['marketTabs', 'tradfiBanner', tabId],
    queryFn: async () =>
      dataOrThrow(
        await get('/spot/api/index-market/tradfi/banner', {
          query: { tabId },
          read: readTradfiBanner,
        }),
      ),
    staleTime: FRESH_TIME_MS,
  });

const TABS: Record<string, string> = {
  tradfi: 'Традиционные финансы',
  crypto: 'Криптовалюты',
  hot: 'Популярные',
  gainers: 'Лидеры роста',
  losers: 'Лидеры падения',
};
const TRADFI_TABS: Record<string, string> = { stocks: 'Акции', indices: 'Индексы' };

const translate = (tab: MarketTab, titles: Record<string, string>): MarketTab => ({
  ...tab,
  title: titles[tab.title.trim().toLowerCase()] ?? tab.title,
});

/** The exchange sends these titles in English to Russian readers. */
export const withRussianTitles = (tabs: readonly MarketTab[]): readonly MarketTab[] =>
  tabs.map((tab) => ({
    ...translate(tab, TABS),
    children:
      tab.fixedType === 'TRADFI'
        ? tab.children.map((child) => translate(child, TRADFI_TABS))
        : tab.children,
  }));
