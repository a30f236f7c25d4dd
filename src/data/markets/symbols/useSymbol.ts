import { useStore } from 'zustand';
import type { MarketType } from '../MarketType';
import type { MarketSymbol } from './MarketSymbol';
import { type SymbolTable, symbolTables } from './symbolTables';

/** Undefined while the symbols are loading, and for one that isn't listed. */
export const useSymbol = <Market extends MarketType>(
  market: Market,
  symbol: string,
): MarketSymbol<Market> | undefined =>
  useSymbolTable(market, ({ bySymbol }) => bySymbol.get(symbol));

export const useSymbolTable = <Market extends MarketType, T>(
  market: Market,
  select: (table: SymbolTable<Market>) => T,
): T => useStore(symbolTables[market], select);
