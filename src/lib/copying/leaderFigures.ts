import { Decimal, divideDecimals, maxDecimal } from '../decimal';

const ZERO = new Decimal(0);
const HUNDRED = new Decimal(100);

const total = (amounts: readonly Decimal[]) =>
  amounts.reduce((sum, amount) => sum.plus(amount), ZERO);

const inPercent = (part: Decimal, whole: Decimal) =>
  divideDecimals(part.times(HUNDRED), whole).toDecimalPlaces(2, Decimal.ROUND_DOWN);

/** Adds up what single days have brought. */
export function curveOf(profits: readonly Decimal[]): Decimal[] {
  let sum = ZERO;
  return profits.map((profit) => {
    sum = sum.plus(profit);
    return sum;
  });
}

/** The same in percent of what was invested. */
export const rateCurveOf = (profits: readonly Decimal[], invested: Decimal): Decimal[] =>
  curveOf(profits).map((profit) => inPercent(profit, invested));

/** The deepest fall below an earlier peak, in percent; `rates` are those of a curve from 0. */
export function drawdownOf(rates: readonly Decimal[]): Decimal {
  let peak = ZERO;
  let deepest = ZERO;
  for (const rate of rates) {
    peak = maxDecimal(peak, rate);
    deepest = maxDecimal(deepest, inPercent(peak.minus(rate), peak.plus(HUNDRED)));
  }
  return deepest;
}

/** What closed positions say of a trader, by the whole profit of each. */
export function tradeFigures(profits: readonly Decimal[]) {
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
    /** All profits by all losses; null without a loss. */
    profitLossRatio: losses.length > 0 ? total(wins).div(total(losses).abs()) : null,
  };
}
