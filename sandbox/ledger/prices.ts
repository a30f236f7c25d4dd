import { Decimal } from '@/lib/decimal';
import { TETHER } from '../markets/coins';
import type { Markets } from '../markets/Markets';
import { ZERO } from './sumOf';

/** Returns the price in USDT at any time, or null for a coin that isn't traded for USDT. */
export function priceInUsdt(markets: Markets, coin: string, time: number): Decimal | null {
  if (coin === TETHER.name) return new Decimal(1);
  const pair = markets.find('spot', coin + TETHER.name);
  return pair && new Decimal(pair.pricePath.priceAt(time).toPrecision(10));
}

export type PriceOf = (coin: string) => Decimal;

/** Returns a function that gives the price of a coin, or 0 for a coin without one. */
export const pricesAt =
  ({ markets }: { readonly markets: Markets }, time: number): PriceOf =>
  (coin) =>
    priceInUsdt(markets, coin, time) ?? ZERO;
