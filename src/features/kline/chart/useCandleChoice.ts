import { type CandleSource, latestTicker, type SymbolRef, useSymbol } from '@/data/markets';
import { useStoredSetting } from '@/platform/storage';
import type { TimeBar } from '@/ui-kit/chart';
import { useCandleInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';

interface CandleChoice {
  readonly price: CandleSource['price'];
  readonly interval: TimeBar;
  /** Whether the symbol's data is loaded. Prices and volumes can't be formatted before. */
  readonly isSymbolLoaded: boolean;
  /** Decimals of a price. Undefined if the exchange doesn't list them. */
  readonly listedPrecision: number | undefined;
}

/**
 * For symbols without a listed precision: returns how many decimals the latest price has. Returns 2
 * if the price isn't loaded yet, or is a whole number.
 */
export const latestPriceDecimals = (symbolRef: SymbolRef) =>
  latestTicker(symbolRef)?.close.split('.')[1]?.length ?? 2;

/** Returns which candles the user wants to see. The choice applies to all charts and symbols. */
export function useCandleChoice({ market, symbol }: SymbolRef): CandleChoice {
  const interval = useCandleInterval();
  const kind = useStoredSetting(priceKind);
  const marketSymbol = useSymbol(market, symbol);
  return {
    interval,
    price: market === 'future' ? kind : 'latest',
    isSymbolLoaded: marketSymbol !== undefined,
    listedPrecision: marketSymbol?.pricePrecision,
  };
}

/** Includes market and price kind, because the candles of one symbol differ between them. */
export const chartId = ({ market, price, symbol }: Omit<CandleSource, 'interval'>) =>
  `${market}-${symbol}-${price}`;
