import { Decimal, divideDecimals } from '@/lib/decimal';
import type { Exchange } from '../Exchange';
import { type Holdings, totalOf } from '../features/balances/Holdings';
import { TETHER } from '../markets/coins';
import type { Markets } from '../markets/Markets';
import { DAY } from '../markets/PricePath';

/** In USDT, at any time; null for a coin that isn't traded for it. */
export function priceInDollars(markets: Markets, coin: string, time: number): Decimal | null {
  if (coin === TETHER.name) return new Decimal(1);
  const pair = markets.find('spot', coin + TETHER.name);
  return pair && new Decimal(pair.path.priceAt(time).toPrecision(10));
}

export type PriceOf = (coin: string) => Decimal;

/** In USDT, at any time. */
export const pricesAt =
  ({ markets }: Exchange, time: number): PriceOf =>
  (coin) =>
    priceInDollars(markets, coin, time) ?? new Decimal(0);

export const worthOf = (holdings: Holdings, priceOf: PriceOf): Decimal =>
  holdings
    .entries()
    .reduce((sum, [coin, held]) => sum.plus(totalOf(held).times(priceOf(coin))), new Decimal(0));

/** Amounts of money are told with this many decimals. */
const money = (value: Decimal) => value.toFixed(8);

/** A value in BTC and in USDT, as the answers give them. */
export const valuation = (usdt: Decimal, priceOf: PriceOf) => ({
  btc: money(divideDecimals(usdt, priceOf('BTC'))),
  usdt: money(usdt),
});

/** How the worth has changed since midnight UTC, without what was paid in or out. */
export function todayProfit(exchange: Exchange, holdings: Holdings) {
  const now = exchange.now();
  const before = worthOf(holdings, pricesAt(exchange, Math.floor(now / DAY) * DAY));
  const profit = worthOf(holdings, pricesAt(exchange, now)).minus(before);
  return {
    todayProfitLoss: Number(profit.toFixed(8)),
    todayProfitRate: Number(divideDecimals(profit, before).toFixed(6)),
  };
}
