import type { LeaderProfile } from '@/data/copying/leaders';
import { listSymbols, useSymbolTable } from '@/data/markets';
import { ALL_PAIRS } from '@/lib/copying';
import { serverNowMs } from '@/net/http';

/**
 * All that "ALL" stands for, by name: also contracts that are new or open later, which the market doesn't list yet.
 * Undefined until they are known.
 */
export function useUsdtContracts(): readonly string[] | undefined {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  if (contracts.size === 0) return undefined;
  const all = [...contracts.values()].filter(({ quote }) => quote === 'USDT');
  const query = { market: 'future', source: 'search' } as const;
  return listSymbols(all, query, serverNowMs()).map(({ symbol }) => symbol);
}

/** The contracts that a lead trader leads, by name; undefined until he and they are known. */
export function useLeaderSymbols(
  profile: LeaderProfile | null | undefined,
): readonly string[] | undefined {
  const all = useUsdtContracts();
  return profile?.orderPairs.includes(ALL_PAIRS) ? all : profile?.orderPairs;
}
