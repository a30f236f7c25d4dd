import { DAY } from '@/lib/dates';
import { type Decimal, divideDecimals } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import type { LedgerRecord, WalletKind } from '../../../ledger/Ledger';
import { priceInDollars } from '../../../ledger/prices';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { allDesks } from '../../futures/Desk';
import { accountState, exchangeState } from '../../state';
import { inMoney, openProfitWorth, pursesOf, worthOf } from './worth';

/** Days are those of UTC, counted from 1970. */
export const dayAt = (time: number) => Math.floor(time / DAY);

export interface DayProfit {
  readonly day: number;
  /** In USDT, like all here: at midnight, and now or at the next one. */
  readonly before: Decimal;
  readonly after: Decimal;
  /** What came in, at its value then. */
  readonly paidIn: Decimal;
  /** How the worth has changed without what was paid in and out. */
  readonly profit: Decimal;
}

const pricesOfDays = exchangeState('prices at midnight', () => new Map<string, Decimal>());

function priceAtMidnight(exchange: Exchange, coin: string, day: number): Decimal {
  const prices = pricesOfDays(exchange);
  const key = `${coin} ${day}`;
  const price = prices.get(key) ?? priceInDollars(exchange.markets, coin, day * DAY) ?? ZERO;
  prices.set(key, price);
  return price;
}

/** Who has come today had nothing open at midnight. */
const profitsOfDays = accountState(
  'open profits at midnight',
  (exchange) => new Map<number, Decimal>([[dayAt(exchange.now()), ZERO]]),
);

/** What positions were worth at midnight can't be told later. Called every second. */
export function keepOpenProfits(exchange: Exchange) {
  const day = dayAt(exchange.now());
  for (const { account } of allDesks(exchange)) {
    const kept = profitsOfDays(exchange, account);
    if (!kept.has(day)) kept.set(day, openProfitWorth(exchange, account));
  }
}

const worthPaid = (records: readonly LedgerRecord[]) =>
  sumOf(records, ({ amount, price }) => inMoney(amount.times(price ?? 0)));

/** What an account has earned on each of these days, the first and the last one included. */
export function dayProfits(
  exchange: Exchange,
  account: Account,
  wallet: WalletKind,
  { first, last }: { readonly first: number; readonly last: number },
): DayProfit[] {
  const purses = pursesOf(exchange, account, wallet);
  const records = purses
    .flatMap((purse) =>
      exchange.ledger.recordsOf(purse.account).filter((record) => record.wallet === purse.wallet),
    )
    .toSorted((one, other) => one.time - other.time);
  const held = new Map<string, Decimal>();
  let next = 0;

  /** The records until then, which are also added to what is held. */
  const passTo = (day: number): LedgerRecord[] => {
    const begin = next;
    for (; (records[next]?.time ?? Number.POSITIVE_INFINITY) < day * DAY; next++) {
      const { coin, amount } = records[next] as LedgerRecord;
      held.set(coin, (held.get(coin) ?? ZERO).plus(amount));
    }
    return records.slice(begin, next);
  };
  const openAt = (day: number) =>
    sumOf(
      purses.filter((purse) => purse.wallet === 'futures'),
      (purse) => profitsOfDays(exchange, purse.account).get(day) ?? ZERO,
    );
  const worthAt = (day: number) =>
    sumOf([...held], ([coin, amount]) =>
      inMoney(amount.times(priceAtMidnight(exchange, coin, day))),
    ).plus(openAt(day));

  passTo(first);
  const today = dayAt(exchange.now());
  const days: DayProfit[] = [];
  let before = worthAt(first);
  for (let day = first; day <= Math.min(last, today); day++) {
    const paid = passTo(day + 1).filter(({ isPayment }) => isPayment);
    const after = day === today ? worthOf(exchange, account, [wallet]).usdt : worthAt(day + 1);
    const paidIn = worthPaid(paid.filter(({ amount }) => amount.gt(0)));
    days.push({ day, before, after, paidIn, profit: after.minus(before).minus(worthPaid(paid)) });
    before = after;
  }
  return days;
}

/** Of consecutive days; the rate in percent. */
export function profitOfPeriod(days: readonly DayProfit[]) {
  const profit = sumOf(days, (day) => day.profit);
  const paidIn = sumOf(days, (day) => day.paidIn);
  const invested = (days[0]?.before ?? ZERO).plus(paidIn.div(Math.max(days.length, 1)));
  return { profit, rate: rateOf(profit, invested) };
}

/** In percent. */
const rateOf = (profit: Decimal, invested: Decimal) =>
  divideDecimals(profit.times(100), invested).toDecimalPlaces(4);

/** Since midnight, as the balances tell it. */
export function todayProfit(exchange: Exchange, account: Account, wallets: readonly WalletKind[]) {
  const today = dayAt(exchange.now());
  const days = wallets.flatMap((wallet) =>
    dayProfits(exchange, account, wallet, { first: today, last: today }),
  );
  const profit = sumOf(days, (day) => day.profit);
  const invested = sumOf(days, ({ before, paidIn }) => before.plus(paidIn));
  return { profit: profit.toNumber(), rate: rateOf(profit, invested).toNumber() };
}
