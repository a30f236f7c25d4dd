import { preloadCandles, type SymbolRef } from '@/data/markets';
import { INITIAL_CANDLE_COUNT } from '@/ui-kit/chart';
import { getCandleInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';

/** Requests the candles of a chart that is about to open, while its page is still loading. */
export function prefetchCandles({ market, symbol }: SymbolRef): void {
  const price = market === 'future' ? priceKind.get() : 'latest';
  preloadCandles(
    { market, symbol, price, interval: getCandleInterval().bar },
    INITIAL_CANDLE_COUNT,
  );
}
