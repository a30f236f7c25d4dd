import { serverNowMs } from '@/net/http';
import type { MarketType, SymbolRef } from '../MarketType';
import type { MarketSymbol } from '../symbols/MarketSymbol';
import { findSymbol, type SymbolTable, useSymbolTable } from '../symbols/symbolTables';
import { useFollowTickers } from '../tickers/useTicker';
import { listNewListings, listSymbols, type MarketListQuery, marketListKey } from './listSymbols';
import { type MarketSort, useMarketSort } from './marketSort';
import { rankBy, rankByColumn } from './rankByColumn';
import { useThrottledOrder } from './useThrottledOrder';

export interface MarketList {
  readonly status: SymbolTable['status'];
  readonly symbols: readonly string[];
}

/**
 * Returns the symbols of a list in display order. Rows read their prices themselves, so that the
 * list doesn't re-render for each price.
 */
export function useMarketList(query: MarketListQuery, keyword?: string): MarketList {
  const { status, bySymbol } = useSymbolTable(query.market, (table) => table);
  // Symbols are reloaded whenever one opens for trading, so no timer is needed here.
  const listed = listSymbols(bySymbol.values(), query, serverNowMs());
  const symbols = useRankedSymbols(query.market, listed, {
    listKey: marketListKey(query),
    defaultSort: query.market === 'future' ? 'Vol_Descending' : 'Normal',
    keyword,
  });
  return { status, symbols };
}

/** Returns upcoming and new symbols. `useIsOpenForTrading` distinguishes them. */
export function useNewListings(
  query: Pick<MarketListQuery, 'market' | 'quote' | 'category'>,
): readonly MarketSymbol[] {
  const bySymbol = useSymbolTable(query.market, (table) => table.bySymbol);
  return listNewListings(bySymbol.values(), query, serverNowMs());
}

interface Options {
  /** Key under which the list's sort order is stored. */
  readonly listKey: string;
  /** Sort order as long as the user hasn't chosen one. */
  readonly defaultSort?: MarketSort;
  /** Text in the list's search field. */
  readonly keyword?: string | undefined;
}

function rank(listed: readonly SymbolRef[], sort: MarketSort): string[] {
  const ranked = rankByColumn(listed, sort);
  const pinnedTagOf = ({ market, symbol }: SymbolRef) => findSymbol(market, symbol)?.pinnedTag ?? 0;
  // `Normal` keeps the given order, which already starts with the pinned symbols, or is the user's
  // own order of favourites.
  const byPin = sort === 'Normal' ? ranked : rankBy(ranked, pinnedTagOf, 'Descending');
  return byPin.map(({ symbol }) => symbol);
}

/**
 * Keeps the prices of these symbols live, and returns the symbols in the order that the user has
 * chosen.
 */
export function useRankedSymbols(
  market: MarketType,
  listed: readonly SymbolRef[],
  { listKey, defaultSort = 'Normal', keyword = '' }: Options,
): readonly string[] {
  const selectedSort = useMarketSort(listKey);
  const sort = selectedSort === 'Normal' ? defaultSort : selectedSort;
  const symbols = listed.map(({ symbol }) => symbol);
  useFollowTickers(market, symbols);

  const normalizedKeyword = keyword.replace(/[\s/-]/g, '').toUpperCase();
  const matching = normalizedKeyword
    ? listed.filter(({ symbol }) => symbol.includes(normalizedKeyword))
    : listed;
  return useThrottledOrder(() => rank(matching, sort));
}
