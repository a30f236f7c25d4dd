import { queryOptions, useQuery } from '@tanstack/react-query';
import { persistedQuery } from '@/data/persisted';
import {
  lenientList,
  optionalRecord,
  orElse,
  record,
  scalarText,
  text,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import type { MarketType } from '../MarketType';

const readTag = record({
  id: orElse(scalarText, '-1'),
  tagName: textOrEmpty,
  icon: orElse(text, null),
  symbols: orElse(lenientList(text), []),
});

/** Tag such as "DeFi", with its symbols. */
export type SymbolTag = ReturnType<typeof readTag>;

/** Stands for all symbols, in the first of the tabs for tags. */
const ALL_SYMBOLS_TAG: SymbolTag = { id: '', tagName: '', icon: null, symbols: [] };

const readGroup = record({ quote: textOrEmpty, tags: lenientList(readTag) });
const readGroups = optionalRecord({ list: lenientList(readGroup) });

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

function symbolTagsQuery(market: MarketType) {
  const { path, storedKey } = SOURCES[market];
  const fetchTags = () => post(path, { read: readGroups }).then(dataOrThrow);
  return queryOptions({
    queryKey: ['markets', 'symbolTags', market],
    ...persistedQuery(storedKey, readGroups, fetchTags),
    staleTime: 10 * 60_000,
  });
}

/**
 * Returns the tags of a quote coin, for the tabs above its list. `ALL_SYMBOLS_TAG` comes first.
 */
export function useSymbolTags(market: MarketType, quote: string): readonly SymbolTag[] {
  const { data } = useQuery(symbolTagsQuery(market));
  const group = data?.list.find((tagGroup) => tagGroup.quote.toUpperCase() === quote.toUpperCase());
  return [ALL_SYMBOLS_TAG, ...(group?.tags ?? [])];
}
