import { serverNowMs } from '@/net/http';
import type { SymbolTable } from '../symbols/symbolTables';
import { useSymbolTable } from '../symbols/useSymbol';
import { listSymbols } from './listSymbols';
import { type MarketListQuery, marketListKey } from './MarketListQuery';
import { useRankedSymbols } from './useRankedSymbols';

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
