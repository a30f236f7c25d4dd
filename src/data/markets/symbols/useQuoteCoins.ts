import type { MarketType } from '../MarketType';
import { useSymbolTable } from './useSymbol';

/** The coins in which a market gives its prices, in the order of their tabs. */
export const useQuoteCoins = (market: MarketType): readonly string[] =>
  useSymbolTable(market, ({ quotes }) => quotes);
