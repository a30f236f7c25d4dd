import { serverNowMs } from '@/net/http';
import type { Listed, MarketType } from '../MarketType';
import type { MarketSymbol } from '../symbols/MarketSymbol';
import { findSymbol, type SymbolTable, useSymbolTable } from '../symbols/symbolTables';
import { useFollowedTickers } from '../tickers/useTicker';
import { listNewListings, listSymbols, type MarketListQuery, marketListKey } from './listSymbols';
import { type MarketSort, useMarketSort } from './marketSort';
import { rankBy, rankByColumn } from './rankByColumn';
import { usePacedOrder } from './usePacedOrder';

export interface MarketList {
  readonly status: SymbolTable['status'];
  readonly symbols: readonly string[];
}

/** The symbols of a list in the order in which to show them; rows read their prices themselves. */
export function useMarketList(query: MarketListQuery, keyword?: string): MarketList {
  const { status, bySymbol } = useSymbolTable(query.market, (table) => table);
  // The symbols are loaded anew whenever one opens, so the time needn't be watched here.
  const listed = listSymbols(bySymbol.values(), query, serverNowMs());
  const symbols = useRankedSymbols(query.market, listed, {
    listKey: marketListKey(query),
    normal: query.market === 'future' ? 'Vol_Descending' : 'Normal',
    keyword,
  });
  return { status, symbols };
}

/** Coming and new symbols; `useIsOpenForTrading` tells which. */
export function useNewListings(
  query: Pick<MarketListQuery, 'market' | 'quote' | 'category'>,
): readonly MarketSymbol[] {
  const bySymbol = useSymbolTable(query.market, (table) => table.bySymbol);
  return listNewListings(bySymbol.values(), query, serverNowMs());
}

interface Options {
  /** Names the list for the order that the user chose for it. */
  readonly listKey: string;
  /** The order before the user chooses one. */
  readonly normal?: MarketSort;
  /** What is typed into the search field above it. */
  readonly keyword?: string | undefined;
}

function rank(listed: readonly Listed[], sort: MarketSort): string[] {
  const ranked = rankByColumn(listed, sort);
  const pinnedTagOf = ({ market, symbol }: Listed) => findSymbol(market, symbol)?.pinnedTag ?? 0;
  const byPin = sort === 'Normal' ? ranked : rankBy(ranked, pinnedTagOf, 'Descending');
  return byPin.map(({ symbol }) => symbol);
}

/** Keeps the symbols of one market live, and orders them as the user chose. */
export function useRankedSymbols(
  market: MarketType,
  listed: readonly Listed[],
  { listKey, normal = 'Normal', keyword = '' }: Options,
): readonly string[] {
  const chosen = useMarketSort(listKey);
  const sort = chosen === 'Normal' ? normal : chosen;
  const symbols = listed.map(({ symbol }) => symbol);
  useFollowedTickers(market, symbols);

  const wanted = keyword.replace(/[\s/-]/g, '').toUpperCase();
  const found = wanted ? listed.filter(({ symbol }) => symbol.includes(wanted)) : listed;
  return usePacedOrder(() => rank(found, sort));
}
