import type { LeaderProfile } from '@/data/copying/leaders';
import { useSymbolTable } from '@/data/markets';
import { ALL_PAIRS } from '@/lib/copying';

/** All contracts that can be copied, by name; undefined until they are known. */
export function useUsdtContracts(): readonly string[] | undefined {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  if (contracts.size === 0) return undefined;
  return [...contracts.values()].flatMap(({ quote, symbol }) => (quote === 'USDT' ? [symbol] : []));
}

/** The contracts that a lead trader leads, by name; undefined until he and they are known. */
export function useLeaderSymbols(
  profile: LeaderProfile | null | undefined,
): readonly string[] | undefined {
  const all = useUsdtContracts();
  return profile?.orderPairs.includes(ALL_PAIRS) ? all : profile?.orderPairs;
}
