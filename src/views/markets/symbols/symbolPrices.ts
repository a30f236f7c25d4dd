import { useWorth } from '@/data/assets/display';
import { type Listed, type MarketType, useSymbol, useSymbolName } from '@/data/markets';

/** How many decimals a price of the symbol has; undefined while that isn't known: as they were sent. */
export const usePricePrecision = (market: MarketType, symbol: string): number | undefined =>
  useSymbol(market, symbol)?.pricePrecision;

/** What a price of the symbol is in the user's own currency. */
export function usePriceWorth({ market, symbol }: Listed, price: string | undefined): string {
  const { quote } = useSymbolName(market, symbol);
  return useWorth(price, quote, usePricePrecision(market, symbol));
}
