import { Decimal, divideDecimals } from '@/lib/decimal';
import { TETHER } from '../markets/coins';
import type { Markets } from '../markets/Markets';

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
    priceInDollars(markets, coin, time) ?? new Decimal(0);

/** Amounts of money are told with this many decimals. */
const money = (value: Decimal) => value.toFixed(8);

/** A value in BTC and in USDT, as the answers give them. */
export const valuation = (usdt: Decimal, priceOf: PriceOf) => ({
  btc: money(divideDecimals(usdt, priceOf('BTC'))),
  usdt: money(usdt),
});
