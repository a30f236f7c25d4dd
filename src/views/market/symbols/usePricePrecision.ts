import { type MarketType, pricePrecisionOf, useSymbolTable } from '@/data/markets';

/** How many decimals a price of the symbol has, also while the symbols are loading. */
export const usePricePrecision = (market: MarketType, symbol: string): number =>
  useSymbolTable(market, () => pricePrecisionOf(market, symbol));
