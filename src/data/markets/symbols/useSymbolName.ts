import { useCoin } from '../coins/useCoin';
import type { MarketType } from '../MarketType';
import { type SymbolName, splitSymbolName } from './symbolNames';
import { useSymbol } from './useSymbol';

export const useSymbolName = (market: MarketType, symbol: string): SymbolName =>
  splitSymbolName(symbol, useSymbol(market, symbol));

/** The address of the base coin's picture; undefined when there is none. */
export function useSymbolIcon(market: MarketType, symbol: string): string | undefined {
  const known = useSymbol(market, symbol);
  return useCoin(known?.base ?? splitSymbolName(symbol).base)?.icon;
}
