import { DAY } from '@/lib/dates';
import { type Decimal, divideDecimals } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import type { LedgerRecord, WalletKind } from '../../../ledger/Ledger';
import { priceInUsdt } from '../../../ledger/prices';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { allFuturesAccounts } from '../../futures/FuturesAccount';
import { defineAccountState, defineExchangeState } from '../../state';
import { ledgerWalletsOf, roundMoneyDown, unrealisedProfitInUsdt, worthOf } from './worth';

/** Returns the number of the UTC day, counted from 1970-01-01. */
export const toUtcDay = (time: number) => Math.floor(time / DAY);

export interface DayProfit {
  readonly day: number;
  /**
   * Value in USDT at the start (`before`) and end (`after`) of the day. For today, `after` is the
   * current value.
   */
  readonly before: Decimal;
  readonly after: Decimal;
  /** Deposits and incoming transfers in USDT, at the prices of that time. */
  readonly paidIn: Decimal;
  /** Change of the value, without deposits, withdrawals and transfers. */
  readonly profit: Decimal;
}

const midnightPricesOf = defineExchangeState(
  'prices at midnight',
  () => new Map<string, Decimal>(),
);

function priceAtMidnight(exchange: Exchange, coin: string, day: number): Decimal {
  const prices = midnightPricesOf(exchange);
  const key = `${coin} ${day}`;
  const price = prices.get(key) ?? priceInUsdt(exchange.markets, coin, day * DAY) ?? ZERO;
  prices.set(key, price);
  return price;
}

/** Unrealized profit at the start of each UTC day. Zero on the day when the account was opened. */
const midnightProfitsOf = defineAccountState(
  'unrealized profits at midnight',
  (exchange) => new Map<number, Decimal>([[toUtcDay(exchange.now()), ZERO]]),
);

/**
 * Stores the unrealized profit of all accounts at the start of each UTC day, because it can't be
 * calculated later. Called every second.
 */
export function storeMidnightProfits(exchange: Exchange) {
  const day = toUtcDay(exchange.now());
  for (const { account } of allFuturesAccounts(exchange)) {
    const midnightProfits = midnightProfitsOf(exchange, account);
    if (!midnightProfits.has(day))
      midnightProfits.set(day, unrealisedProfitInUsdt(exchange, account));
  }
}

const valueOfPayments = (records: readonly LedgerRecord[]) =>
  sumOf(records, ({ amount, price }) => roundMoneyDown(amount.times(price ?? 0)));

/** Returns the profit of each day from `first` to `last`, both included. Leaves out future days. */
export function dayProfits(
  exchange: Exchange,
  account: Account,
  wallet: WalletKind,
  { first, last }: { readonly first: number; readonly last: number },
): DayProfit[] {
  const ledgerWallets = ledgerWalletsOf(exchange, account, wallet);
  const records = ledgerWallets
    .flatMap((ledgerWallet) =>
      exchange.ledger
        .recordsOf(ledgerWallet.account)
        .filter((record) => record.wallet === ledgerWallet.wallet),
    )
    .toSorted((one, other) => one.time - other.time);
  const balances = new Map<string, Decimal>();
  let nextIndex = 0;

  /** Adds all records before the start of `day` to `balances`. Returns those that were added. */
  const applyRecordsBefore = (day: number): LedgerRecord[] => {
    const firstIndex = nextIndex;
    for (; (records[nextIndex]?.time ?? Number.POSITIVE_INFINITY) < day * DAY; nextIndex++) {
      const { coin, amount } = records[nextIndex] as LedgerRecord;
      balances.set(coin, (balances.get(coin) ?? ZERO).plus(amount));
    }
    return records.slice(firstIndex, nextIndex);
  };
  const unrealisedProfitAt = (day: number) =>
    sumOf(
      ledgerWallets.filter((ledgerWallet) => ledgerWallet.wallet === 'futures'),
      (ledgerWallet) => midnightProfitsOf(exchange, ledgerWallet.account).get(day) ?? ZERO,
    );
  const worthAt = (day: number) =>
    sumOf([...balances], ([coin, amount]) =>
      roundMoneyDown(amount.times(priceAtMidnight(exchange, coin, day))),
    ).plus(unrealisedProfitAt(day));

  applyRecordsBefore(first);
  const today = toUtcDay(exchange.now());
  const days: DayProfit[] = [];
  let before = worthAt(first);
  for (let day = first; day <= Math.min(last, today); day++) {
    const payments = applyRecordsBefore(day + 1).filter(
      ({ isExcludedFromProfit }) => isExcludedFromProfit,
    );
    const after = day === today ? worthOf(exchange, account, [wallet]).usdt : worthAt(day + 1);
    const paidIn = valueOfPayments(payments.filter(({ amount }) => amount.gt(0)));
    days.push({
      day,
      before,
      after,
      paidIn,
      profit: after.minus(before).minus(valueOfPayments(payments)),
    });
    before = after;
  }
  return days;
}

/** Returns the total profit of consecutive days, and its rate in percent. */
export function profitOfPeriod(days: readonly DayProfit[]) {
  const profit = sumOf(days, (day) => day.profit);
  const paidIn = sumOf(days, (day) => day.paidIn);
  // The value at the start of the period, plus the average deposits per day.
  const invested = (days[0]?.before ?? ZERO).plus(paidIn.div(Math.max(days.length, 1)));
  return { profit, rate: rateOf(profit, invested) };
}

/** Returns the profit in percent of the invested amount. */
const rateOf = (profit: Decimal, invested: Decimal) =>
  divideDecimals(profit.times(100), invested).toDecimalPlaces(4);

/** Returns the profit since midnight UTC, and its rate in percent. */
export function todayProfit(exchange: Exchange, account: Account, wallets: readonly WalletKind[]) {
  const today = toUtcDay(exchange.now());
  const days = wallets.flatMap((wallet) =>
    dayProfits(exchange, account, wallet, { first: today, last: today }),
  );
  const profit = sumOf(days, (day) => day.profit);
  const invested = sumOf(days, ({ before, paidIn }) => before.plus(paidIn));
  return { profit: profit.toNumber(), rate: rateOf(profit, invested).toNumber() };
}
