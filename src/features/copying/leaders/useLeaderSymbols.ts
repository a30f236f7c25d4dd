import type { LeaderProfile } from '@/data/copying/leaders';
import { listSymbols, useSymbolTable } from '@/data/markets';
import { ALL_PAIRS } from '@/lib/copying';
import { serverNowMs } from '@/net/http';

/**
 * Returns the names of all USDT contracts, including those that aren't open for trading yet. Lead
 * traders offer all of these if their `orderPairs` contain "ALL". Undefined until they are loaded.
 */
export function useUsdtContracts(): readonly string[] | undefined {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  if (contracts.size === 0) return undefined;
  const all = [...contracts.values()].filter(({ quote }) => quote === 'USDT');
  const query = { market: 'future', source: 'search' } as const;
  return listSymbols(all, query, serverNowMs()).map(({ symbol }) => symbol);
}

/** Returns the names of the contracts that a lead trader offers; undefined until they are known. */
export function useLeaderSymbols(
  profile: LeaderProfile | null | undefined,
): readonly string[] | undefined {
  const all = useUsdtContracts();
  return profile?.orderPairs.includes(ALL_PAIRS) ? all : profile?.orderPairs;
}
