import type { LeaderProfile } from '@/data/copying/leaders';
import { listSymbols, useSymbolTable } from '@/data/markets';
import { ALL_PAIRS } from '@/lib/copying';
import { serverNowMs } from '@/net/http';

/**
 * The contracts that can be copied, by name: those that the market shows, and any that was `chosen` before.
 * Undefined until they are known.
 */
export function useUsdtContracts(chosen: readonly string[] = []): readonly string[] | undefined {
  const contracts = useSymbolTable('future', ({ bySymbol }) => bySymbol);
  if (contracts.size === 0) return undefined;
  const query = { market: 'future', quote: 'USDT' } as const;
  const shown = listSymbols(contracts.values(), query, serverNowMs()).map(({ symbol }) => symbol);
  return [...new Set([...shown, ...chosen.filter((symbol) => contracts.has(symbol))])];
}

/**
 * The contracts that a lead trader leads, by name, with what is `copied` of them already. Undefined until he
 * and they are known.
 */
export function useLeaderSymbols(
  profile: LeaderProfile | null | undefined,
  copied: readonly string[] | undefined,
): readonly string[] | undefined {
  const all = useUsdtContracts(copied);
  return profile?.orderPairs.includes(ALL_PAIRS) ? all : profile?.orderPairs;
}
