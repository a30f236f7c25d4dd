import { queryOptions, useQuery } from '@tanstack/react-query';
import { persistedQuery } from '@/data/persisted';
import { dataOrThrow, get, retryUntilLoaded } from '@/net/http';
import { type LocaleTag, useAppLocale } from '@/texts';
import { type MarketTab, readTabs } from './MarketTab';
import type { TabsPage } from './TabListConfig';
import { readTradfiBanner } from './TradfiBanner';
import { readTabSymbols } from './tabItems';

const FRESH_TIME_MS = 60_000;

interface PageSource {
  readonly tabsPath: string;
  readonly symbolsPath: string;
  /** Name of the query parameter that contains the tab's ID. */
  readonly tabIdParameter: string;
  readonly cacheName: string;
}

const PAGES: Readonly<Record<TabsPage, PageSource>> = {
  market: {
    tabsPath: '/spot/api/index-market/tabs',
    symbolsPath: '/spot/api/index-market/symbols',
    tabIdParameter: 'tabId',
    cacheName: 'index',
  },
  home: {
    tabsPath: '/spot/api/home-market/list',
    symbolsPath: '/spot/api/home-market/symbols',
    tabIdParameter: 'tagId',
    cacheName: 'home',
  },
};

async function fetchTabs(page: TabsPage, locale: LocaleTag) {
  const result = await get(PAGES[page].tabsPath, { read: readTabs });
  // Tabs without an ID or a title are meant to be hidden.
  const tabs = dataOrThrow(result, []).filter(({ id, title }) => id > 0 && title !== '');
  const ordered = page === 'home' ? sortForHomePage(tabs) : tabs;
  return locale === 'ru-RU' ? withRussianTitles(ordered) : ordered;
}

const bySort = (one: MarketTab, other: MarketTab) => one.sort - other.sort;
const isFavouritesTab = ({ dataType, fixedType }: MarketTab) =>
  [dataType, fixedType].includes('WATCHLIST');

/** Sorts the tabs of the home page. Favourites come first. */
const sortForHomePage = (tabs: readonly MarketTab[]): readonly MarketTab[] =>
  tabs
    .toSorted(
      (one, other) =>
        Number(isFavouritesTab(other)) - Number(isFavouritesTab(one)) || bySort(one, other),
    )
    .map((tab) => ({ ...tab, children: tab.children.toSorted(bySort) }));

/** Tabs of a page. Their titles depend on the app's language. */
const marketTabsQuery = (page: TabsPage, locale: LocaleTag) =>
  queryOptions({
    queryKey: ['marketTabs', page, locale],
    ...persistedQuery(`market_${PAGES[page].cacheName}_tabs_${locale}`, readTabs, () =>
      fetchTabs(page, locale),
    ),
    staleTime: FRESH_TIME_MS,
  });

/** Returns the tabs of the market page or the home page, with their child tabs. */
export const useMarketTabs = (page: TabsPage = 'market') =>
  useQuery({ ...marketTabsQuery(page, useAppLocale()), ...retryUntilLoaded });

export const tabSymbolsQuery = ({ page, id }: { readonly page: TabsPage; readonly id: number }) =>
  queryOptions({
    queryKey: ['marketTabs', page, 'symbols', id],
    ...persistedQuery(`market_${PAGES[page].cacheName}_symbols_${id}`, readTabSymbols, async () =>
      dataOrThrow(
        await get(PAGES[page].symbolsPath, {
          query: { [PAGES[page].tabIdParameter]: id },
          read: readTabSymbols,
        }),
      ),
    ),
    staleTime: FRESH_TIME_MS,
  });

/** Whether the stock market is open, and its figures of today. */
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

const RUSSIAN_TITLES: Record<string, string> = {
  tradfi: 'Традиционные финансы',
  crypto: 'Криптовалюты',
  hot: 'Популярные',
  gainers: 'Лидеры роста',
  losers: 'Лидеры падения',
};
const RUSSIAN_TRADFI_TITLES: Record<string, string> = { stocks: 'Акции', indices: 'Индексы' };

const translate = (tab: MarketTab, titles: Record<string, string>): MarketTab => ({
  ...tab,
  title: titles[tab.title.trim().toLowerCase()] ?? tab.title,
});

/** The exchange sends these titles in English even to Russian users. */
export const withRussianTitles = (tabs: readonly MarketTab[]): readonly MarketTab[] =>
  tabs.map((tab) => ({
    ...translate(tab, RUSSIAN_TITLES),
    children:
      tab.fixedType === 'TRADFI'
        ? tab.children.map((child) => translate(child, RUSSIAN_TRADFI_TITLES))
        : tab.children,
  }));
