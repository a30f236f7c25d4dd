import { queryOptions, useQuery } from '@tanstack/react-query';
import { dataOrThrow, post } from '@/net/http';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import type { MarketType } from '../MarketType';
import { EVERY_TAG, readTagGroups, type SymbolTag } from './SymbolTag';

const SOURCES = {
  spot: {
    path: '/spot/api/common/public_symbol_tag_all',
    storedKey: 'key_MarketInfoNotifier_SymbolTagListCache',
  },
  future: {
    path: '/futures/api/common/public_symbol_tag_all',
    storedKey: 'key_FuturesInfoNotifier_SymbolTagListCache',
  },
} as const;

/** The themes by quote coin. They are shown as last known until the exchange has answered. */
const symbolTagsQuery = (market: MarketType) => {
  const { path, storedKey } = SOURCES[market];
  return queryOptions({
    queryKey: ['markets', 'symbolTags', market],
    async queryFn() {
      const groups = dataOrThrow(await post(path, { read: readTagGroups }));
      writeStoredJson(storedKey, groups);
      return groups.list;
    },
    staleTime: 10 * 60_000,
    initialData: () => readStoredJson(storedKey, readTagGroups, { list: [] }).list,
    initialDataUpdatedAt: 0,
  });
};

/** The tabs above a list: everything first, then the themes of its quote coin. */
export function useSymbolTags(market: MarketType, quote: string): readonly SymbolTag[] {
  const { data } = useQuery(symbolTagsQuery(market));
  const group = data.find((one) => one.quote.toUpperCase() === quote.toUpperCase());
  return [EVERY_TAG, ...(group?.tags ?? [])];
}
