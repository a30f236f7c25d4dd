import { useSymbol, useSymbolName } from '@/data/markets';
import type { SpotOrder } from '@/data/spot';
import { type DecimalInput, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

const NONE = '--';
/** Where nobody knows how many there should be; prices of cheap coins have more. */
const [MOST_PLACES, MOST_OF_CHEAP] = [8, 12];

/** How prices and quantities of a pair are written, also of one that is no longer listed. */
export function usePairFormat(symbol: string) {
  // Pairs are listed in capitals, also those of coins that aren't: USDe.
  const known = useSymbol('spot', symbol.toUpperCase());
  const write = (value: DecimalInput, places = MOST_PLACES) =>
    formatDecimal(value, places, { trimZeros: !known });
  const money = (value: DecimalInput, places?: number) =>
    write(value, known?.pricePrecision ?? places);
  return {
    ...useSymbolName('spot', symbol),
    money,
    /** A price of 0 is none: of a market order, or of one that nothing has been filled of. */
    price(value: string | null) {
      const price = toDecimalOrZero(value);
      return price.isZero() ? NONE : money(value, price.lt(1) ? MOST_OF_CHEAP : MOST_PLACES);
    },
    quantity: (value: string | null) => write(value, known?.quantityPrecision),
  };
}

/** The numbers of an order as its cards write them. */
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
