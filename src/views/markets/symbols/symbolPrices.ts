import { useFiatValue } from '@/data/assets/display';
import { type MarketType, type SymbolRef, useSymbol, useSymbolCoins } from '@/data/markets';

/**
 * Returns the number of decimals in the symbol's prices. While it is undefined, prices are shown as
 * the exchange sends them.
 */
export const usePricePrecision = (market: MarketType, symbol: string): number | undefined =>
  useSymbol(market, symbol)?.pricePrecision;

/** Formats a price of the symbol in the user's own currency. */
export function useFiatPrice({ market, symbol }: SymbolRef, price: string | undefined): string {
  const { quote } = useSymbolCoins(market, symbol);
  return useFiatValue(price, quote, usePricePrecision(market, symbol));
}
