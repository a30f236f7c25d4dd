import { fetchCandlesEarly, type Listed } from '@/data/markets';
import { FIRST_CANDLES } from '@/ui-kit/chart';
import { chosenInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';

/** Asks for the candles of the chart that is about to open, while its page gets ready. */
export function askForCandles({ market, symbol }: Listed): void {
  const price = market === 'future' ? priceKind.get() : 'latest';
  fetchCandlesEarly({ market, symbol, price, interval: chosenInterval().bar }, FIRST_CANDLES);
}
