import { useSymbol, useSymbolName } from '@/data/markets';
import type { SpotOrder } from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';

const NONE = '--';

/** How prices and quantities of a pair are written, also of one that is no longer listed. */
export function usePairFormat(symbol: string, { usualPlaces = 4 } = {}) {
  const known = useSymbol('spot', symbol);
  const pricePlaces = known?.pricePrecision ?? 2;
  const quantityPlaces = known?.quantityPrecision ?? usualPlaces;
  return {
    ...useSymbolName('spot', symbol),
    money: (value: Parameters<typeof formatDecimal>[0]) => formatDecimal(value, pricePlaces),
    /** A price of 0 is none: of a market order, or of one that nothing has been filled of. */
    price: (value: string | null) =>
      toDecimalOrZero(value).isZero() ? NONE : formatDecimal(value, pricePlaces),
    quantity: (value: string | null) => formatDecimal(value, quantityPlaces),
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
