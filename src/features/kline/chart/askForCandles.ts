import { fetchCandlesEarly, type Listed } from '@/data/markets';
import { chosenInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';

/** What a chart shows at first and can be drawn back to at once. */
export const FIRST_CANDLES = 300;

/** Asks for the candles of the chart that is about to open, while its page gets ready. */
export function askForCandles({ market, symbol }: Listed): void {
  const price = market === 'future' ? priceKind.get() : 'latest';
  fetchCandlesEarly({ market, symbol, price, interval: chosenInterval().bar }, FIRST_CANDLES);
}
