import { describe, expect, test } from 'vitest';
import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import { randomCandles } from '../testing/randomCandles';
import { testRequest, testTheme } from '../testing/testChart';
import { ema } from './ema/ema';
import { Indicator, type IndicatorConfig, type IndicatorSpec } from './Indicator';
import { ma } from './ma/ma';
import { candleAt } from './tradeMark/tradeMark';
import { volume } from './volume/volume';

/** The values of the newest candle as the legend shows them. */
function legendOf<C extends IndicatorConfig>(
  spec: IndicatorSpec<C>,
  candles: readonly CandleModel[],
  precision = 2,
) {
  const series = new CandleSeries();
  series.merge(candles);
  const indicator = new Indicator(spec, spec.defaults(testTheme()));
  indicator.update(series, 0);
  return indicator.legend(series.length - 1, precision).map(({ label, value }) => label + value);
}

const closing = (...prices: (number | string)[]): CandleModel[] =>
  prices.map((price, index) => ({
    time: index * 60_000,
    ...{ open: '1', high: '9', low: '1', close: String(price), volume: String(price) },
  }));

const rising = Array.from({ length: 20 }, (_, index) => index + 1);

describe('averages', () => {
  test.each([
    [ma, closing(1, 2, 3, 4), []],
    [ma, closing(1, 2, 3, 4, 5), ['MA5: 3']],
    [ma, closing(...rising), ['MA5: 18', 'MA10: 15.5', 'MA20: 10.5']],
    [ema, closing(1, 2, 3, 4, 5), ['EMA5: 3']],
    [ema, closing(10, 10, 10, 10, 10, 16), ['EMA5: 12']],
    [volume, closing(1500, 2500), ['VOL: 2.5K']],
    [volume, closing(1, 2, 3, 4, 6), ['VOL: 6', 'VOL_MA5: 3.2']],
  ] as const)('%#', (spec, candles, shown) => {
    expect(legendOf(spec as IndicatorSpec, candles)).toEqual(shown);
  });

  test.each(['0.00000001', '100000', '0.12345678'])('of an unmoving price of %s', (price) => {
    const candles = closing(...Array(300).fill(price));
    expect(legendOf(ma, candles, 8)).toEqual([`MA5: ${price}`, `MA10: ${price}`, `MA20: ${price}`]);
    expect(legendOf(ema, candles, 8)[2]).toBe(`EMA20: ${price}`);
  });

  test('are right to the last digit where it is a half', () => {
    const prices = [...Array(9).fill('100000.12345678'), '100000.12345683'];
    expect(legendOf(ma, closing(...prices), 8)[1]).toBe('MA10: 100000.12345679');
  });
});

test.each([ma, ema, volume] as IndicatorSpec[])(
  'candles that come one by one, or change, give the same values as all at once: %#',
  (spec) => {
    const candles = randomCandles({ count: 200 });
    const series = new CandleSeries();
    const indicator = new Indicator(spec, spec.defaults(testTheme()));
    for (const candle of candles) {
      indicator.update(series, series.merge([{ ...candle, close: '1', volume: '1' }]) ?? 0);
      indicator.update(series, series.merge([candle]) ?? 0);
    }
    for (const index of [3, 4, 19, 50, 199])
      expect(indicator.legend(index, 2).map(({ label, value }) => label + value)).toEqual(
        legendOf(spec, candles.slice(0, index + 1)),
      );
  },
);

test.each([
  [-1, null],
  [0, 0],
  [59_999, 0],
  [60_000, 1],
  [130_000, 1],
  [239_999, 2],
  [240_000, null],
])('an order filled at %i belongs to candle %s', (time, index) => {
  const series = new CandleSeries();
  const candles = closing(1, 2, 3, 4).toSpliced(2, 1);
  series.merge(candles);
  expect(candleAt(series, time, testRequest().timeBar)).toBe(index);
});
