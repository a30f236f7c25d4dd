/*
 * Compares the legend of each indicator in `exactValues` with an independent calculation. Each
 * calculation takes all visible candles and returns its values in the order of the legend, mostly
 * through the shared helpers for means and smoothing. The tests format these decimals like the
 * legend and compare texts, so a difference in the last displayed digit fails. They repeat this
 * for three price levels and three lengths of history.
 */
import { describe, expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import type { CandleModel } from '../candles/CandleModel';
import { formatNumberText } from '../numberText';
import { newestLegend } from '../testing/newestLegend';
import { randomCandles } from '../testing/randomCandles';
import { indicatorSpecs } from './registry';

// Calculates every indicator a second time, in a simple but slow way: only for the newest candle,
// and with exact decimals.

type Price = 'open' | 'high' | 'low' | 'close';
type ExactCalculation = (candles: readonly CandleModel[]) => Decimal[];

const pricesOf = (candles: readonly CandleModel[], name: Price) =>
  candles.map((candle) => new Decimal(candle[name]));
const closes = (candles: readonly CandleModel[]) => pricesOf(candles, 'close');
const last = (values: readonly Decimal[]) => values.at(-1) ?? new Decimal(Number.NaN);
const ZERO = new Decimal(0);
/**
 * Has no start value, so it throws for an empty list.
 */
const sum = (values: readonly Decimal[]) => values.reduce((a, b) => a.plus(b));
const mean = (values: readonly Decimal[]) => sum(values).div(values.length);
const larger = (a: Decimal, b: Decimal) => (a.gt(b) ? a : b);
const smaller = (a: Decimal, b: Decimal) => (a.lt(b) ? a : b);

/**
 * Returns the mean of the first `count` values, and the smoothed average after each further value.
 */
function smoothed(values: readonly Decimal[], count: number, weight: Decimal): Decimal[] {
  // For the values 1, 2, 3, 4, a count of 3 and a weight of 0.5, the result is 2, then 4 × 0.5 + 2
  // × 0.5 = 3. It has `count - 1` fewer entries than the input, which matters when two results are
  // combined by index.
  const averages = [mean(values.slice(0, count))];
  for (const value of values.slice(count)) {
    const previousShare = last(averages).times(new Decimal(1).minus(weight));
    averages.push(value.times(weight).plus(previousShare));
  }
  return averages;
}

const exponential = (values: readonly Decimal[], count: number) =>
  smoothed(values, count, new Decimal(2).div(count + 1));

const exactBoll: ExactCalculation = (candles) => {
  const window = closes(candles).slice(-20);
  const middle = mean(window);
  // Divides the squares by 20, not 19. For prices from 1 to 20 the mean square is 33.25, its root
  // 5.77, and the band is 11.53 wide on each side of 10.5.
  const width = mean(window.map((price) => price.minus(middle).pow(2)))
    .sqrt()
    .times(2);
  return [middle, middle.plus(width), middle.minus(width)];
};

const exactMacd: ExactCalculation = (candles) => {
  // The slow average begins 14 candles after the fast one.
  const fast = exponential(closes(candles), 12).slice(14);
  const slow = exponential(closes(candles), 26);
  // Both lists now begin at the 26th candle and have equal lengths, so the fallback only satisfies
  // the type checker.
  const distances = slow.map((price, index) => (fast[index] ?? price).minus(price));
  const signal = last(exponential(distances, 9));
  return [last(distances), signal, last(distances).minus(signal).times(2)];
};

const exactKdj: ExactCalculation = (candles) => {
  // K and D start from 50, and the first window that moves them ends at the ninth candle.
  let [k, d] = [new Decimal(50), new Decimal(50)];
  for (let end = 9; end <= candles.length; end++) {
    const window = candles.slice(end - 9, end);
    const lowest = pricesOf(window, 'low').reduce(smaller);
    const span = pricesOf(window, 'high').reduce(larger).minus(lowest);
    const position = last(closes(window)).minus(lowest).div(span).times(100);
    k = k.times(2).plus(position).div(3);
    // Uses the K of the same candle, so K has to be updated first.
    d = d.times(2).plus(k).div(3);
  }
  return [k, d, k.times(3).minus(d.times(2))];
};

const exactRsi: ExactCalculation = (candles) => {
  const prices = closes(candles);
  const changes = prices.slice(1).map((price, index) => price.minus(prices[index] ?? price));
  const gains = changes.map((change) => larger(change, ZERO));
  const losses = changes.map((change) => larger(change.neg(), ZERO));
  return [6, 12, 24].map((count) => {
    const [gain, loss] = [gains, losses].map((values) =>
      last(smoothed(values, count, new Decimal(1).div(count))),
    ) as [Decimal, Decimal];
    // An average gain of 4 and an average loss of 2 give 4 / 6 × 100 = 66.67.
    return gain.div(gain.plus(loss)).times(100);
  });
};

const exactSar: ExactCalculation = (candles) => {
  const highs = pricesOf(candles, 'high');
  const lows = pricesOf(candles, 'low');
  // The first candle is treated as part of a falling trend, with its high as the stop.
  let stop = highs[0] ?? new Decimal(0);
  let isRising = false;
  let extreme: Decimal | null = null;
  // In percent. The first candle of a trend sets the extreme and so raises this to 4 at once; each
  // new extreme adds 2, up to 20.
  let factor = 2;
  highs.forEach((high, index) => {
    const low = lows[index] ?? high;
    const reached = isRising ? high : low;
    if (!extreme || (isRising ? reached.gt(extreme) : reached.lt(extreme))) {
      extreme = reached;
      factor = Math.min(factor + 2, 20);
    }
    stop = stop.plus(extreme.minus(stop).times(factor).div(100));
    // In a rising trend the stop may not be above the previous low, and in a falling one not below
    // the previous high.
    if (index > 0 && isRising) stop = smaller(stop, lows[index - 1] ?? stop);
    if (index > 0 && !isRising) stop = larger(stop, highs[index - 1] ?? stop);
    if (isRising ? stop.lte(low) : stop.gte(high)) return;
    // The price has crossed the stop, so the trend turns: the extreme of the old trend becomes the
    // stop of the new one, and the next candle sets a new extreme.
    stop = extreme;
    isRising = !isRising;
    extreme = null;
    factor = 2;
  });
  return [stop];
};

const exactAvl: ExactCalculation = (candles) => [
  mean((['open', 'high', 'low', 'close'] as const).map((name) => last(pricesOf(candles, name)))),
];

const averages =
  (average: (prices: Decimal[], count: number) => Decimal): ExactCalculation =>
  (candles) =>
    [5, 10, 20].map((count) => average(closes(candles), count));

const exactValues: Record<string, ExactCalculation> = {
  ma: averages((prices, count) => mean(prices.slice(-count))),
  ema: averages((prices, count) => last(exponential(prices, count))),
  boll: exactBoll,
  avl: exactAvl,
  sar: exactSar,
  macd: exactMacd,
  kdj: exactKdj,
  rsi: exactRsi,
};
const OSCILLATORS = ['kdj', 'rsi'];

describe.each([
  [0.00012345, 8],
  [1.2345, 4],
  [98_765.4, 2],
])('with prices around %d', (price, decimals) => {
  // Some candles are missing.
  const candles = randomCandles({ count: 160, price, decimals }).toSpliced(70, 12);
  // Leaves out indicators without an exact calculation, such as `volMa`.
  const specs = [...indicatorSpecs.main, ...indicatorSpecs.sub].filter(
    ({ key }) => key.id in exactValues,
  );
  test.each(specs)('$key.id is exact to the last digit', (spec) => {
    const { id } = spec.key;
    const precision = OSCILLATORS.includes(id) ? 2 : decimals;
    // 40 candles end before the gap at index 70, 75 end shortly after it, and 148 are all that
    // remain of 160. Even the shortest history exceeds the 34 candles that MACD needs.
    for (const count of [40, 75, 148]) {
      const visible = candles.slice(0, count);
      // SAR is the only one of these legends that separates thousands.
      const exact = exactValues[id]?.(visible).map((value) =>
        formatNumberText(value, precision, { trimZeros: true, thousands: id === 'sar' }),
      );
      expect(newestLegend(spec, visible, decimals).map(({ value }) => value)).toEqual(exact);
    }
  });
});
