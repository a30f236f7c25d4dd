import { Decimal, divideDecimals, maxDecimal } from '../decimal';

const ZERO = new Decimal(0);
const HUNDRED = new Decimal(100);

const total = (amounts: readonly Decimal[]) =>
  amounts.reduce((sum, amount) => sum.plus(amount), ZERO);

const inPercent = (part: Decimal, whole: Decimal) =>
  divideDecimals(part.times(HUNDRED), whole).toDecimalPlaces(2, Decimal.ROUND_DOWN);

/** Returns the running total of daily profits. */
export function cumulativeProfits(profits: readonly Decimal[]): Decimal[] {
  let sum = ZERO;
  return profits.map((profit) => {
    sum = sum.plus(profit);
    return sum;
  });
}

/** Returns the running total of daily profits, in percent of the invested amount. */
export const cumulativeReturns = (profits: readonly Decimal[], invested: Decimal): Decimal[] =>
  cumulativeProfits(profits).map((profit) => inPercent(profit, invested));

/**
 * Returns the maximum drawdown: the largest fall from an earlier peak, in percent. `rates` is a
 * curve in percent that starts at 0.
 */
export function drawdownOf(rates: readonly Decimal[]): Decimal {
  let peak = ZERO;
  let deepest = ZERO;
  for (const rate of rates) {
    peak = maxDecimal(peak, rate);
    deepest = maxDecimal(deepest, inPercent(peak.minus(rate), peak.plus(HUNDRED)));
  }
  return deepest;
}

/** Calculates a trader's statistics from the total profit of each closed position. */
export function tradeStatistics(profits: readonly Decimal[]) {
  const wins = profits.filter((profit) => profit.gt(0));
  const losses = profits.filter((profit) => profit.lt(0));
  const average = (amounts: readonly Decimal[]) =>
    divideDecimals(total(amounts), new Decimal(amounts.length));
  return {
    wins: wins.length,
    losses: losses.length,
    winRate: inPercent(new Decimal(wins.length), new Decimal(profits.length)),
    averageProfit: average(wins),
    averageLoss: average(losses),
    /** Total profits divided by total losses. Null if there are no losses. */
    profitLossRatio: losses.length > 0 ? total(wins).div(total(losses).abs()) : null,
  };
}
