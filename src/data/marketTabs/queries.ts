import { queryOptions, useQuery } from '@tanstack/react-query';
import { rememberedQuery } from '@/data/remembered';
import { dataOrThrow, get, untilLoaded } from '@/net/http';
import { type LocaleTag, useAppLocale } from '@/texts';
import { type MarketTab, readTabs } from './MarketTab';
import { readTradfiBanner } from './TradfiBanner';
import { readTabSymbols } from './tabItems';

const FRESH_TIME = 60_000;

async function fetchTabs(locale: LocaleTag) {
  const result = await get('/spot/api/index-market/tabs', { read: readTabs });
  // Without a number or a title a tab isn't meant to be seen.
  const tabs = dataOrThrow(result, []).filter(({ id, title }) => id > 0 && title !== '');
  return locale === 'ru-RU' ? withRussianTitles(tabs) : tabs;
}

/** The tabs of the market screen; their titles come in the language of the app. */
export const marketTabsQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['marketTabs', locale],
    ...rememberedQuery(`market_index_tabs_${locale}`, readTabs, () => fetchTabs(locale)),
    staleTime: FRESH_TIME,
  });

/** The tabs of the market screen, each with those below it. */
export const useMarketTabs = () => useQuery({ ...marketTabsQuery(useAppLocale()), ...untilLoaded });

export const tabSymbolsQuery = (tabId: number) =>
  queryOptions({
    queryKey: ['marketTabs', 'symbols', tabId],
    ...rememberedQuery(`market_index_symbols_${tabId}`, readTabSymbols, async () =>
      dataOrThrow(
        await get('/spot/api/index-market/symbols', { query: { tabId }, read: readTabSymbols }),
      ),
    ),
    staleTime: FRESH_TIME,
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
    staleTime: FRESH_TIME,
  });

const TABS: Record<string, string> = {
  tradfi: 'Традиционные финансы',
  crypto: 'Криптовалюты',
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
