import { DAY } from '@/lib/dates';
import { Decimal, divideDecimals } from '@/lib/decimal';
import { badParameter, textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { totalOf, type WalletKind } from '../../ledger/Ledger';
import { pricesAt } from '../../ledger/prices';
import { sumOf, ZERO } from '../../ledger/sumOf';
import { dayProfits, profitOfPeriod, toUtcDay } from './accounts/dayProfits';
import { holdingsIn, moneyText, worthOf } from './accounts/worth';

const MAX_SHARES = 8;

const dateText = (day: number) => new Date(day * DAY).toISOString().slice(0, 10);

/**
 * Returns the share of each coin in the value of a wallet. The smallest coins are summed up as
 * "OTHERS".
 */
function distribution({ exchange, account }: SignedInCall, wallet: WalletKind) {
  const holdings = [...holdingsIn(exchange, account, [wallet])]
    .filter(([, { usdt }]) => usdt.gt(0))
    .sort(([, one], [, other]) => other.usdt.cmp(one.usdt));
  const total = worthOf(exchange, account, [wallet]).usdt;
  const share = (coinName: string, usdt: Decimal, amount: Decimal) => ({
    coinName,
    allBalance: amount.toString(),
    allUsdtValuatin: moneyText(usdt),
    proportion: divideDecimals(usdt.times(100), total).toFixed(2, Decimal.ROUND_DOWN),
  });
  const hasOthers = holdings.length > MAX_SHARES;
  const largest = holdings.slice(0, hasOthers ? MAX_SHARES - 1 : MAX_SHARES);
  const rest = sumOf(holdings.slice(largest.length), ([, { usdt }]) => usdt);
  return [
    ...largest.map(([coin, holding]) => share(coin, holding.usdt, totalOf(holding))),
    ...(hasOthers ? [share('OTHERS', rest, ZERO)] : []),
  ];
}

/** Handles requests for the profit of today, the last 7 days and the last 30 days. */
export const profitStats = (wallet: WalletKind) => (call: SignedInCall) => {
  const { exchange, account } = call;
  const last = toUtcDay(exchange.now());
  const days = dayProfits(exchange, account, wallet, { first: last - 29, last });
  const { btc, usdt } = worthOf(exchange, account, [wallet]);
  const [today, week, month] = [1, 7, 30].map((count) => {
    const { profit, rate } = profitOfPeriod(days.slice(-count));
    return [profit.toNumber(), rate.toNumber()];
  }) as [number[], number[], number[]];
  return {
    usdtTotalBalance: usdt.toNumber(),
    btcTotalBalance: btc.toNumber(),
    todayProfitLoss: today[0],
    todayProfitLossRate: today[1],
    sevenDayProfitLoss: week[0],
    sevenDayProfitRate: week[1],
    thirtyDayProfitLoss: month[0],
    thirtyDayProfitRate: month[1],
    assetsDistribute: distribution(call, wallet),
  };
};

function dayField(fields: Record<string, unknown>, name: string): number {
  const text = textField(fields, name);
  const time = /^\d{4}-\d\d-\d\d$/.test(text) ? Date.parse(text) : Number.NaN;
  if (Number.isNaN(time)) throw badParameter(name);
  return toUtcDay(time);
}

/** Returns one entry per day. Cumulative values count from the first day. */
function dailyChartData({ exchange, account, body, query }: SignedInCall, wallet: WalletKind) {
  const fields = { ...query, ...body };
  const first = dayField(fields, 'startDate');
  const days = dayProfits(exchange, account, wallet, { first, last: dayField(fields, 'endDate') });
  const btcAt = (time: number) => pricesAt(exchange, Math.min(time, exchange.now()))('BTC');
  const btcBefore = btcAt(first * DAY);
  return days.map(({ day, after, profit }, index) => {
    const total = profitOfPeriod(days.slice(0, index + 1));
    const btcChange = divideDecimals(btcAt((day + 1) * DAY).minus(btcBefore), btcBefore);
    return {
      day: dateText(day),
      dayProfitLoss: profit.toString(),
      cumulativeProfitLoss: total.profit.toString(),
      cumulativeProfitRate: total.rate.toString(),
      totalBtcUpDownRate: btcChange.times(100).toFixed(4),
      totalValuation: after.toString(),
    };
  });
}

export const spotChart = (call: SignedInCall) => dailyChartData(call, 'spot');

export function futuresChart(call: SignedInCall) {
  const dailyData = dailyChartData(call, 'futures');
  const profits = dailyData.map(({ dayProfitLoss }) => new Decimal(dayProfitLoss));
  const [gains, losses] = [
    profits.filter((profit) => profit.gt(0)),
    profits.filter((profit) => profit.lt(0)),
  ];
  const sum = (values: readonly Decimal[]) => sumOf(values, (value) => value);
  const shareOf = (days: readonly Decimal[]) =>
    divideDecimals(new Decimal(days.length * 100), new Decimal(profits.length)).toFixed(2);
  return {
    totalProfit: sum(gains).toString(),
    totalLoss: sum(losses).toString(),
    netProfitLoss: sum(profits).toString(),
    profitDays: gains.length,
    lossDays: losses.length,
    winRate: shareOf(gains),
    lossRate: shareOf(losses),
    dailyData,
  };
}

/**
 * Handles requests for the daily profit of a month, such as "2026-05". Leaves out future days, and
 * those before the first transaction of the account.
 */
export const profitCalendar = (wallet: WalletKind) => (call: SignedInCall) => {
  const { exchange, account, body, query } = call;
  const month = textField({ ...query, ...body }, 'month');
  const begin = /^\d{4}-\d\d$/.test(month) ? Date.parse(`${month}-01`) : Number.NaN;
  if (Number.isNaN(begin)) throw badParameter('month');
  const date = new Date(begin);
  const end = date.setUTCMonth(date.getUTCMonth() + 1);
  const since = exchange.ledger.recordsOf(account)[0]?.time ?? exchange.now();
  const first = Math.max(toUtcDay(begin), toUtcDay(since));
  const days = dayProfits(exchange, account, wallet, { first, last: toUtcDay(end) - 1 });
  return {
    monthProfitLoss: sumOf(days, ({ profit }) => profit).toNumber(),
    dataList: days.map(({ day, profit }) => ({
      dayStr: dateText(day),
      day: day * DAY,
      dayProfitLoss: profit.toNumber(),
    })),
  };
};
