import { curveOf, drawdownOf, rateCurveOf, tradeFigures } from '@/lib/copying';
import { DAY } from '@/lib/dates';
import { Decimal, divideDecimals } from '@/lib/decimal';
import { realisedProfit } from '@/lib/futures';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { dayAt, dayProfits } from '../../assets/accounts/dayProfits';
import { OrderKind, remainingOf } from '../../futures/orders/FuturesOrder';
import type { FormerFollower, Leader, Privacy } from './Leader';

const textOf = (day: number) => new Date(day * DAY).toISOString().slice(0, 10);

/** How a lead trader's futures account has done in the last days of UTC, today included. */
export function performanceOf({ exchange, account }: Leader, count: number) {
  const last = dayAt(exchange.now());
  const days = dayProfits(exchange, account, 'futures', { first: last - count + 1, last });
  const profits = days.map(({ profit }) => profit);
  const paidIn = sumOf(days, (day) => day.paidIn);
  const invested = (days[0]?.before ?? ZERO).plus(divideDecimals(paidIn, new Decimal(count)));
  const rates = rateCurveOf(profits, invested);
  return {
    since: (last - count + 1) * DAY,
    dates: days.map(({ day }) => textOf(day)),
    profits: curveOf(profits),
    rates,
    drawdown: drawdownOf(rates),
  };
}

export type Performance = ReturnType<typeof performanceOf>;

const lastOf = (curve: readonly Decimal[]) => curve.at(-1) ?? ZERO;

export const profitRate = ({ rates }: Performance) => lastOf(rates);
export const profitSum = ({ profits }: Performance) => lastOf(profits);

const closedSince = ({ desk }: Leader, since: number) =>
  desk.closed.filter(({ closedAt }) => closedAt !== null && closedAt >= since);

export const figuresSince = (leader: Leader, since: number) =>
  tradeFigures(closedSince(leader, since).map((one) => realisedProfit(one) ?? ZERO));

/** What present followers have put in and not taken out. */
export const managedBy = (leader: Leader): Decimal =>
  sumOf(leader.presentCopies(), ({ principal }) => principal).plus(
    sumOf(
      leader.formerFollowers.filter(({ until }) => until === null),
      ({ principal }) => new Decimal(principal),
    ),
  );

/** They have earned what he has, for their part, since they came. */
export function formerProfit(
  { profitShare }: Leader,
  { since, until, principal }: FormerFollower,
  { dates, rates }: Performance,
): Decimal {
  const rateAt = (time: number) => rates[dates.indexOf(textOf(dayAt(time)))] ?? ZERO;
  const end = until === null ? lastOf(rates) : rateAt(until);
  const profit = end.minus(rateAt(since)).times(principal).div(100);
  return profit
    .times(profit.gt(0) ? 1 - profitShare / 100 : 1)
    .toDecimalPlaces(6, Decimal.ROUND_DOWN);
}

/** What his followers have earned with him in these days. */
function followersProfit(leader: Leader, performance: Performance): Decimal {
  const { exchange } = leader;
  const period = { first: dayAt(performance.since), last: dayAt(exchange.now()) };
  const ofCopies = leader.copies.flatMap(({ account }) =>
    dayProfits(exchange, account, 'futures', period),
  );
  return sumOf(ofCopies, ({ profit }) => profit).plus(
    sumOf(leader.formerFollowers, (one) => formerProfit(leader, one, performance)),
  );
}

/** At market, or filled to the end. */
const leadOrders = ({ desk }: Leader) =>
  desk.orders.filter(
    (order) =>
      order.opens &&
      order.filled.gt(0) &&
      (order.kind === OrderKind.market || remainingOf(order).isZero()),
  );

export function leaderStatistics(
  leader: Leader,
  count: number,
  mayISee: (what: keyof Privacy) => boolean,
) {
  const performance = performanceOf(leader, count);
  const { since, drawdown } = performance;
  const figures = figuresSince(leader, since);
  const all = leadOrders(leader);
  const orders = all.filter(({ time }) => time >= since);
  const isSince = (time: number | null) => time !== null && time >= since;
  const copies = leader.copies.map(({ startedAt, endedAt }) => ({
    since: startedAt,
    until: endedAt,
  }));
  const followers = [...leader.formerFollowers, ...copies];
  const money = (amount: Decimal) => amount.toDecimalPlaces(6).toString();
  return {
    totalYieldRate: profitRate(performance).toString(),
    totalProfit: money(profitSum(performance)),
    followerYieldRate: money(followersProfit(leader, performance)),
    winRate: figures.winRate.toString(),
    totalTrades: orders.length,
    profitableTrades: figures.wins,
    lossTrades: figures.losses,
    maxDrawdown: drawdown.toString(),
    // With the return beside it, what one position has brought tells its size.
    ...(mayISee('positionSize') && {
      avgProfit: figures.averageProfit.toFixed(2, Decimal.ROUND_DOWN),
      avgLoss: figures.averageLoss.toFixed(2, Decimal.ROUND_DOWN),
    }),
    profitLossRatio: figures.profitLossRatio?.toFixed(2, Decimal.ROUND_DOWN) ?? null,
    carryDays: all.length / Math.max(1, leader.days),
    ...(mayISee('aum') && { aum: managedBy(leader).toString() }),
    newFollowers: followers.filter((one) => isSince(one.since)).length,
    exitFollowers: followers.filter((one) => isSince(one.until)).length,
    periodTradeDays: new Set(orders.map(({ time }) => dayAt(time))).size,
    latestTradeTime: all.at(-1)?.changedAt ?? null,
    leaderDays: leader.days,
  };
}

/** The coins that he has closed positions in, and what they have brought, unless he hides it. */
export function tradePreference(leader: Leader, count: number, showsProfit: boolean) {
  const { since } = performanceOf(leader, count);
  const closed = closedSince(leader, since);
  const names = [...new Set(closed.map(({ contract }) => contract.coin.name))];
  return names
    .map((coinName) => {
      const own = closed.filter(({ contract }) => contract.coin.name === coinName);
      return {
        coinName,
        tradeCount: own.length,
        ...(showsProfit && {
          profitAmount: sumOf(own, (one) => realisedProfit(one) ?? ZERO)
            .toDecimalPlaces(6)
            .toString(),
        }),
        percentage: ((own.length * 100) / closed.length).toFixed(2),
      };
    })
    .toSorted((one, other) => other.tradeCount - one.tradeCount);
}
