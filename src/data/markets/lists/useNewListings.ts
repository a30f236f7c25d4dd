/*
 * Reads a market's symbol table and lists its upcoming and new symbols as of the exchange's clock.
 */
import { serverNowMs } from '@/net/http';
import type { MarketSymbol } from '../symbols/MarketSymbol';
import { useSymbolTable } from '../symbols/useSymbol';
import { listNewListings } from './listSymbols';
import type { MarketListQuery } from './MarketListQuery';

/** Coming and new symbols; `useIsOpenForTrading` tells which. */
export function useNewListings(
  query: Pick<MarketListQuery, 'market' | 'quote' | 'category'>,
): readonly MarketSymbol[] {
  const bySymbol = useSymbolTable(query.market, (table) => table.bySymbol);
  // The time is read during rendering, so a symbol moves from upcoming to launched with the next
  // render.
  return listNewListings(bySymbol.values(), query, serverNowMs());
}
