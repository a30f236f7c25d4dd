import { findSymbol, type Listed, reloadSymbols } from '@/data/markets';

/**
 * Whether the exchange lists a symbol that a link names; null where it can't be asked. It may be newer
 * than what was kept from the last run.
 */
export async function isListed({ market, symbol }: Listed): Promise<boolean | null> {
  const isKnown = () => findSymbol(market, symbol) !== undefined;
  if (isKnown()) return true;
  return (await reloadSymbols(market)) ? isKnown() : null;
}
