import { cumulativeProfits, cumulativeReturns, drawdownOf, tradeStatistics } from '@/lib/copying';
import { DAY } from '@/lib/dates';
import { Decimal, divideDecimals } from '@/lib/decimal';
import { realisedProfit } from '@/lib/futures';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { dayProfits, toUtcDay } from '../../assets/accounts/dayProfits';
import { OrderKind, remainingOf } from '../../futures/orders/FuturesOrder';
import type { Leader, LeaderPrivacy, SimulatedFollower } from './Leader';

const dateText = (day: number) => new Date(day * DAY).toISOString().slice(0, 10);

/**
 * Returns the performance of a lead trader's futures account over the last `dayCount` days
 * (UTC), including today.
 */
export function performanceOf({ exchange, account }: Leader, dayCount: number) {
  const last = toUtcDay(exchange.now());
  const days = dayProfits(exchange, account, 'futures', { first: last - dayCount + 1, last });
  const profits = days.map(({ profit }) => profit);
  const paidIn = sumOf(days, (day) => day.paidIn);
  const invested = (days[0]?.before ?? ZERO).plus(divideDecimals(paidIn, new Decimal(dayCount)));
  const rates = cumulativeReturns(profits, invested);
  return {
    since: (last - dayCount + 1) * DAY,
    dates: days.map(({ day }) => dateText(day)),
    profits: cumulativeProfits(profits),
    rates,
    drawdown: drawdownOf(rates),
  };
}

export type Performance = ReturnType<typeof performanceOf>;

const lastOf = (curve: readonly Decimal[]) => curve.at(-1) ?? ZERO;

export const profitRate = ({ rates }: Performance) => lastOf(rates);
export const profitSum = ({ profits }: Performance) => lastOf(profits);

const positionsClosedSince = ({ futuresAccount }: Leader, since: number) =>
  futuresAccount.closedPositions.filter(({ closedAt }) => closedAt !== null && closedAt >= since);

export const tradeStatisticsSince = (leader: Leader, since: number) =>
  tradeStatistics(
    positionsClosedSince(leader, since).map((position) => realisedProfit(position) ?? ZERO),
  );

/** Returns what the current followers have paid in, minus withdrawals. */
export const managedFundsOf = (leader: Leader): Decimal =>
  sumOf(leader.presentCopies(), ({ principal }) => principal).plus(
    sumOf(
      leader.simulatedFollowers.filter(({ until }) => until === null),
      ({ principal }) => new Decimal(principal),
    ),
  );

/**
 * Returns the profit of a simulated follower: the lead trader's return while the user followed
 * them, applied to the principal, minus the profit share.
 */
export function simulatedFollowerProfit(
  { profitShare }: Leader,
  { since, until, principal }: SimulatedFollower,
  { dates, rates }: Performance,
): Decimal {
  const rateAt = (time: number) => rates[dates.indexOf(dateText(toUtcDay(time)))] ?? ZERO;
  const end = until === null ? lastOf(rates) : rateAt(until);
  const profit = end.minus(rateAt(since)).times(principal).div(100);
  return profit
    .times(profit.gt(0) ? 1 - profitShare / 100 : 1)
    .toDecimalPlaces(6, Decimal.ROUND_DOWN);
}

/** Returns what all followers have earned with this trader in the period of `performance`. */
function followersProfit(leader: Leader, performance: Performance): Decimal {
  const { exchange } = leader;
  const period = { first: toUtcDay(performance.since), last: toUtcDay(exchange.now()) };
  const copyProfits = leader.copies.flatMap(({ account }) =>
    dayProfits(exchange, account, 'futures', period),
  );
  return sumOf(copyProfits, ({ profit }) => profit).plus(
    sumOf(leader.simulatedFollowers, (follower) =>
      simulatedFollowerProfit(leader, follower, performance),
    ),
  );
}

/**
 * Returns the orders that count as trades: opening orders that were filled completely or, at market
 * price, at least in part.
 */
const ordersCountedAsTrades = ({ futuresAccount }: Leader) =>
  futuresAccount.orders.filter(
    (order) =>
      order.opens &&
      order.filled.gt(0) &&
      (order.kind === OrderKind.market || remainingOf(order).isZero()),
  );

export function leaderStatistics(
  leader: Leader,
  dayCount: number,
  canSee: (figure: keyof LeaderPrivacy) => boolean,
) {
  const performance = performanceOf(leader, dayCount);
  const { since, drawdown } = performance;
  const figures = tradeStatisticsSince(leader, since);
  const allOrders = ordersCountedAsTrades(leader);
  const orders = allOrders.filter(({ time }) => time >= since);
  const isInPeriod = (time: number | null) => time !== null && time >= since;
  const copies = leader.copies.map(({ startedAt, endedAt }) => ({
    since: startedAt,
    until: endedAt,
  }));
  const followers = [...leader.simulatedFollowers, ...copies];
  const moneyText = (amount: Decimal) => amount.toDecimalPlaces(6).toString();
  return {
    totalYieldRate: profitRate(performance).toString(),
    totalProfit: moneyText(profitSum(performance)),
    // In spite of its name, an amount in USDT.
    followerYieldRate: moneyText(followersProfit(leader, performance)),
    winRate: figures.winRate.toString(),
    totalTrades: orders.length,
    profitableTrades: figures.wins,
    lossTrades: figures.losses,
    maxDrawdown: drawdown.toString(),
    // Hidden along with the position size: together with the public return, the average profit
    // reveals the size.
    ...(canSee('positionSize') && {
      avgProfit: figures.averageProfit.toFixed(2, Decimal.ROUND_DOWN),
      avgLoss: figures.averageLoss.toFixed(2, Decimal.ROUND_DOWN),
    }),
    profitLossRatio: figures.profitLossRatio?.toFixed(2, Decimal.ROUND_DOWN) ?? null,
    // In spite of its name, the average number of trades per day.
    carryDays: allOrders.length / Math.max(1, leader.days),
    ...(canSee('aum') && { aum: managedFundsOf(leader).toString() }),
    newFollowers: followers.filter((follower) => isInPeriod(follower.since)).length,
    exitFollowers: followers.filter((follower) => isInPeriod(follower.until)).length,
    periodTradeDays: new Set(orders.map(({ time }) => toUtcDay(time))).size,
    latestTradeTime: allOrders.at(-1)?.changedAt ?? null,
    leaderDays: leader.days,
  };
}

/**
 * Returns the coins in which the trader has closed positions, with the profit unless it is hidden.
 */
export function tradePreference(leader: Leader, dayCount: number, showsProfit: boolean) {
  const { since } = performanceOf(leader, dayCount);
  const closed = positionsClosedSince(leader, since);
  const coinNames = [...new Set(closed.map(({ contract }) => contract.coin.name))];
  return coinNames
    .map((coinName) => {
      const positionsInCoin = closed.filter(({ contract }) => contract.coin.name === coinName);
      return {
        coinName,
        tradeCount: positionsInCoin.length,
        ...(showsProfit && {
          profitAmount: sumOf(positionsInCoin, (position) => realisedProfit(position) ?? ZERO)
            .toDecimalPlaces(6)
            .toString(),
        }),
        percentage: ((positionsInCoin.length * 100) / closed.length).toFixed(2),
      };
    })
    .toSorted((one, other) => other.tradeCount - one.tradeCount);
}
