/*
 * Loads a market's symbol tags with a POST request through React Query, and picks from them the
 * tabs for one quote coin. One answer holds the groups of several quote coins, so the query key
 * has only the market, and another quote coin reads the same cached data.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { rememberedQuery } from '@/data/remembered';
import { dataOrThrow, post } from '@/net/http';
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

/** The themes by quote coin. */
function symbolTagsQuery(market: MarketType) {
  const { path, storedKey } = SOURCES[market];
  const ask = () => post(path, { read: readTagGroups }).then(dataOrThrow);
  return queryOptions({
    queryKey: ['markets', 'symbolTags', market],
    ...rememberedQuery(storedKey, readTagGroups, ask),
    staleTime: 10 * 60_000,
  });
}

/** The tabs above a list: everything first, then the themes of its quote coin. */
export function useSymbolTags(market: MarketType, quote: string): readonly SymbolTag[] {
  const { data } = useQuery(symbolTagsQuery(market));
  // Ignores case. Without data or a matching group, `EVERY_TAG` is the only tab.
  const group = data?.list.find((one) => one.quote.toUpperCase() === quote.toUpperCase());
  return [EVERY_TAG, ...(group?.tags ?? [])];
}
