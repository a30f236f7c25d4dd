import { useSymbol, useSymbolCoins } from '@/data/markets';
import type { SpotOrder } from '@/data/spot';
import { type DecimalInput, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

const NONE = '--';
/** Maximum number of decimals if the precision of the pair is unknown. Prices below 1 have more. */
const [MAX_DECIMALS, MAX_DECIMALS_BELOW_1] = [8, 12];

/**
 * Returns functions that format prices and quantities of a pair, even if it is no longer listed.
 */
export function usePairFormat(symbol: string) {
  // Symbols are listed in upper case, even if the coin isn't written like that, as in USDe.
  const pair = useSymbol('spot', symbol.toUpperCase());
  const format = (value: DecimalInput, decimals = MAX_DECIMALS) =>
    formatDecimal(value, decimals, { trimZeros: !pair });
  const money = (value: DecimalInput, decimals?: number) =>
    format(value, pair?.pricePrecision ?? decimals);
  return {
    ...useSymbolCoins('spot', symbol),
    money,
    /**
     * The exchange sends a price of 0 for market orders, and an average price of 0 if nothing was
     * filled.
     */
    price(value: string | null) {
      const price = toDecimalOrZero(value);
      return price.isZero()
        ? NONE
        : money(value, price.lt(1) ? MAX_DECIMALS_BELOW_1 : MAX_DECIMALS);
    },
    quantity: (value: string | null) => format(value, pair?.quantityPrecision),
  };
}

/** Formats the numbers of an order for its cards. */
export function useOrderFigures({ symbol, price, avgPrice, volume, dealVolume }: SpotOrder) {
  const { base, quote, ...format } = usePairFormat(symbol);
  return {
    base,
    quote,
    price: format.price(price),
    averagePrice: format.price(avgPrice),
    quantity: volume === null ? NONE : format.quantity(volume),
    filled: format.quantity(dealVolume),
    amount:
      price === null || volume === null
        ? NONE
        : format.money(toDecimalOrZero(price).times(toDecimalOrZero(volume))),
  };
}
