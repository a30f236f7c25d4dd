import { queryOptions, useQuery } from '@tanstack/react-query';
import { rememberedQuery } from '@/data/remembered';
import {
  lenientList,
  optionalRecord,
  orElse,
  record,
  text,
  textForm,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import type { MarketType } from '../MarketType';

const readTag = record({
  id: orElse(textForm, '-1'),
  tagName: textOrEmpty,
  icon: orElse(text, null),
  symbols: orElse(lenientList(text), []),
});

/** A theme such as "DeFi", with the symbols that belong to it. */
export type SymbolTag = ReturnType<typeof readTag>;

/** Stands before the themes and shows everything. */
const EVERY_TAG: SymbolTag = { id: '', tagName: '', icon: null, symbols: [] };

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

/** The themes by quote coin. */
function symbolTagsQuery(market: MarketType) {
  const { path, storedKey } = SOURCES[market];
  const ask = () => post(path, { read: readGroups }).then(dataOrThrow);
  return queryOptions({
    queryKey: ['markets', 'symbolTags', market],
    ...rememberedQuery(storedKey, readGroups, ask),
    staleTime: 10 * 60_000,
  });
}

/** The tabs above a list: everything first, then the themes of its quote coin. */
export function useSymbolTags(market: MarketType, quote: string): readonly SymbolTag[] {
  const { data } = useQuery(symbolTagsQuery(market));
  const group = data?.list.find((one) => one.quote.toUpperCase() === quote.toUpperCase());
  return [EVERY_TAG, ...(group?.tags ?? [])];
}
