/*
 * Values what an account has in chosen wallets and works out how much it has gained today.
 * Balances and records both come from the ledger, and nothing is stored here. The state at
 * midnight isn't looked up but worked out backwards from the present one.
 */
import { Decimal, divideDecimals } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { type Holding, type LedgerRecord, totalOf, type WalletKind } from '../../ledger/Ledger';
import { type PriceOf, pricesAt } from '../../ledger/prices';
import { DAY } from '../../markets/PricePath';

const ZERO = new Decimal(0);

const sum = (values: readonly Decimal[]) =>
  values.reduce((total, value) => total.plus(value), ZERO);

/** What an account has in these wallets, as if it lay in one. */
export function holdingsIn({ ledger }: Exchange, account: Account, wallets: readonly WalletKind[]) {
  const all = new Map<string, Holding>();
  for (const [coin, { free, frozen }] of wallets.flatMap((one) => ledger.coinsIn(account, one))) {
    const held = all.get(coin) ?? { free: ZERO, frozen: ZERO };
    all.set(coin, { free: held.free.plus(free), frozen: held.frozen.plus(frozen) });
  }
  return all;
}

export const worthOf = (holdings: ReadonlyMap<string, Holding>, priceOf: PriceOf): Decimal =>
  sum([...holdings].map(([coin, held]) => totalOf(held).times(priceOf(coin))));

/**
 * Uses the price in the record itself; a record without one counts as zero.
 */
const worthMoved = (records: readonly LedgerRecord[]) =>
  sum(records.map(({ amount, price }) => amount.times(price ?? 0)));

/** How the worth has changed since midnight UTC, without what was paid in or out. */
export function todayProfit(exchange: Exchange, account: Account, wallets: readonly WalletKind[]) {
  const now = exchange.now();
  const midnight = Math.floor(now / DAY) * DAY;
  const records = exchange.ledger
    .recordsOf(account)
    .filter(({ time, wallet }) => time >= midnight && wallets.includes(wallet));
  const priceThen = pricesAt(exchange, midnight);
  const present = worthOf(holdingsIn(exchange, account, wallets), pricesAt(exchange, now));
  const held = worthOf(holdingsIn(exchange, account, wallets), priceThen);
  // Undoes today's moves, all at midnight prices. Say a coin went from 100 to 110 and 50 USDT was
  // paid in: 150 held less 50 moved leaves 100.
  const before = held.minus(sum(records.map(({ coin, amount }) => amount.times(priceThen(coin)))));
  const paid = records.filter(({ isPayment }) => isPayment);
  // In that example 160 − 100 − 50 = 10 is profit.
  const profit = present.minus(before).minus(worthMoved(paid));
  // Only payments in are added, so the rate there is 10 / (100 + 50).
  const invested = before.plus(worthMoved(paid.filter(({ amount }) => amount.gt(0))));
  return {
    todayProfitLoss: Number(profit.toFixed(8)),
    todayProfitRate: Number(divideDecimals(profit, invested).toFixed(6)),
  };
}
