import { Decimal } from '@/lib/decimal';
import { TETHER } from '../markets/coins';
import type { Markets } from '../markets/Markets';
import { ZERO } from './sumOf';

/** In USDT, at any time; null for a coin that isn't traded for it. */
export function priceInDollars(markets: Markets, coin: string, time: number): Decimal | null {
  if (coin === TETHER.name) return new Decimal(1);
  const pair = markets.find('spot', coin + TETHER.name);
  return pair && new Decimal(pair.path.priceAt(time).toPrecision(10));
}

export type PriceOf = (coin: string) => Decimal;

/** What has no price is worth nothing. */
export const pricesAt =
  ({ markets }: { readonly markets: Markets }, time: number): PriceOf =>
  (coin) =>
    priceInDollars(markets, coin, time) ?? ZERO;
