import { queryOptions } from '@tanstack/react-query';
import { rememberedQuery } from '@/data/remembered';
import { dataOrThrow, get } from '@/net/http';
import type { LocaleTag } from '@/texts';
import { readTabs } from './MarketTab';
import { withRussianTitles } from './russianTitles';
import { readTabSymbols } from './TabSymbols';
import { readTradfiBanner } from './TradfiBanner';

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
