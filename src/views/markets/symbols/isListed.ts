import { findSymbol, reloadSymbols, type SymbolRef } from '@/data/markets';

/**
 * Returns whether the exchange lists a symbol, or null if that can't be checked. Reloads the
 * symbols if it isn't among the cached ones, as it may be new.
 */
export async function isListed({ market, symbol }: SymbolRef): Promise<boolean | null> {
  const isCached = () => findSymbol(market, symbol) !== undefined;
  if (isCached()) return true;
  return (await reloadSymbols(market)) ? isCached() : null;
}
