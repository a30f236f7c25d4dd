import type { LeaderProfile } from '@/data/copying/leaders';
import { listSymbols, useSymbolTable } from '@/data/markets';
import { ALL_PAIRS } from '@/lib/copying';
import { serverNowMs } from '@/net/http';

/**
 * The contracts that can be copied, by name: those that the market shows, and any that was `chosen` before, with
 * "ALL" also the new and coming ones. Undefined until they are known.
 */
export function useUsdtContracts(chosen: readonly string[] = []): readonly string[] | undefined {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  if (contracts.size === 0) return undefined;
  const all = [...contracts.values()].filter(({ quote }) => quote === 'USDT');
  const shown = listSymbols(all, { market: 'future' }, serverNowMs());
  const before = all.filter(({ symbol }) => chosen.includes(symbol) || chosen.includes(ALL_PAIRS));
  return [...new Set([...shown, ...before])].map(({ symbol }) => symbol);
}

/** The contracts that a lead trader leads, by name; undefined until he and they are known. */
export function useLeaderSymbols(
  profile: LeaderProfile | null | undefined,
): readonly string[] | undefined {
  const all = useUsdtContracts(profile?.orderPairs);
  return profile?.orderPairs.includes(ALL_PAIRS) ? all : profile?.orderPairs;
}
