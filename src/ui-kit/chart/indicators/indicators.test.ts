/*
 * Checks the indicators against legends worked out by hand, then for properties that hold for any
 * candles, and finally checks order marks and user settings. The legend tests build small candle
 * lists, calculate them through `newestLegend` and compare label and value as one text. The test
 * with random candles instead updates one `Indicator` step by step and compares it with a fresh
 * calculation. Specs come from the registry, so a newly registered indicator joins the shared
 * tests by itself.
 */
import { describe, expect, test } from 'vitest';
import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import { newestLegend } from '../testing/newestLegend';
import { randomCandles } from '../testing/randomCandles';
import { testTheme } from '../testing/testChart';
import { boll } from './boll/boll';
import { Indicator, type IndicatorSpec, type LegendPiece } from './Indicator';
import { configureIndicator, indicatorSettingsOf } from './indicatorSettings';
import { ma } from './movingAverage';
import { indicatorSpecs } from './registry';
import { candleIndexAt } from './tradeMark/tradeMark';

const specs = [...indicatorSpecs.main, ...indicatorSpecs.sub];

const textsOf = (legend: readonly LegendPiece[]) => legend.map(({ label, value }) => label + value);

/** Returns the legend of an indicator for the newest candle. */
const newestLegendTexts = (id: string, candles: readonly CandleModel[], precision = 2) =>
  textsOf(
    specs
      .filter(({ key }) => key.id === id)
      .flatMap((spec) => newestLegend(spec, candles, precision)),
  );

/**
 * Only the close and the volume vary, and they are equal, so the `volMa` cases can pass volumes as
 * prices. The fixed low of 1 and high of 9 keep the range for KDJ at 8.
 */
const candlesClosingAt = (...prices: (number | string)[]): CandleModel[] =>
  prices.map((price, index) => ({
    time: index * 60_000,
    open: '1',
    high: '9',
    low: '1',
    close: String(price),
    volume: String(price),
  }));

/** Returns candles whose four prices are equal. */
const flatCandles = (...prices: (number | string)[]): CandleModel[] =>
  candlesClosingAt(...prices).map((candle) => {
    const { close } = candle;
    return { ...candle, open: close, high: close, low: close };
  });

const upTo = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

describe('the legend', () => {
  // An empty list means that there are too few candles for any value. EMA5 starts at the mean of
  // 10, and 16 moves it by a third of the distance to 12. For KDJ, a close of 7.4 is at 6.4 / 8 =
  // 80, so K is (2 × 50 + 80) / 3 = 60, D is (2 × 50 + 60) / 3 = 53.33 and J is 3K - 2D = 73.33.
  // MACD needs 26 + 9 - 1 = 34 candles; on a steady rise its averages lag by 5.5 and 12.5, hence
  // 7.
  test.each([
    ['ma', candlesClosingAt(1, 2, 3, 4), []],
    ['ma', candlesClosingAt(1, 2, 3, 4, 5), ['MA5: 3']],
    ['ma', candlesClosingAt(...upTo(20)), ['MA5: 18', 'MA10: 15.5', 'MA20: 10.5']],
    ['ema', candlesClosingAt(1, 2, 3, 4, 5), ['EMA5: 3']],
    ['ema', candlesClosingAt(10, 10, 10, 10, 10, 16), ['EMA5: 12']],
    ['volMa', candlesClosingAt(1500, 2500), ['VOL: 2.5K']],
    ['volMa', candlesClosingAt(1, 2, 3, 4, 6), ['VOL: 6', 'VOL_MA5: 3.2']],
    [
      'volMa',
      candlesClosingAt(...Array(5).fill('98765432109')),
      ['VOL: 98.77B', 'VOL_MA5: 98765432109'],
    ],
    ['boll', candlesClosingAt(...upTo(19)), []],
    ['boll', candlesClosingAt(...upTo(20)), ['BOLL: 10.5', 'UB: 22.03', 'LB: -1.03']],
    ['avl', candlesClosingAt(9), ['AVL5']],
    ['avl', flatCandles(0), []],
    ['sar', candlesClosingAt(5), []],
    ['sar', flatCandles(1000, 1001), ['SAR: 1,000']],
    ['kdj', candlesClosingAt(...upTo(8)), []],
    ['kdj', candlesClosingAt(1, 2, 3, 4, 5, 6, 7, 8, 7.4), ['K: 60', 'D: 53.33', 'J: 73.33']],
    ['macd', candlesClosingAt(...upTo(33)), []],
    ['macd', candlesClosingAt(...upTo(34)), ['DIF: 7', 'DEA: 7', 'MACD: 0']],
    ['rsi', candlesClosingAt(1, 2, 3, 2, 3, 2), []],
    ['rsi', candlesClosingAt(1, 2, 3, 2, 3, 2, 3), ['RSI6: 66.67']],
    ['rsi', candlesClosingAt(1, 2, 2, 3, 4, 4, 5), ['RSI6: 100']],
  ])('is correct for %s, case %#', (id, candles, texts) => {
    expect(newestLegendTexts(id, candles)).toEqual(texts);
  });

  test.each(['0.00000001', '100000', '0.12345678'])(
    'is exact for a constant price of %s',
    (price) => {
      const candles = flatCandles(...Array(300).fill(price));
      const values = specs
        .filter(({ key }) => key.id !== 'volMa')
        .map((spec) =>
          newestLegend(spec, candles, 8).map(({ value }) => value.replaceAll(',', '')),
        );
      // Compared by position, so the expected rows must follow the order of the registry. Without
      // any price change RSI has neither gains nor losses and shows 0, while KDJ stays in its
      // middle at 50.
      expect(values).toEqual([
        // MA, BOLL, EMA, SAR and AVL.
        ...[[price, price, price], [price, price, price], [price, price, price], [price], [price]],
        // RSI, KDJ and MACD.
        ...[
          ['0', '0', '0'],
          ['50', '50', '50'],
          ['0', '0', '0'],
        ],
      ]);
    },
  );

  test('rounds a half up in the last digit', () => {
    // The last price is 5 units higher in the eighth decimal, which adds half a unit to the mean
    // of ten: ...678.5 becomes ...679. Ten candles give MA5 and MA10, so index 1 is MA10.
    const prices = [...Array(9).fill('100000.12345678'), '100000.12345683'];
    expect(newestLegendTexts('ma', candlesClosingAt(...prices), 8)[1]).toBe(
      'MA10: 100000.12345679',
    );
  });
});

test.each(specs)(
  '$key.id has the same values whether candles arrive one by one or all at the same time',
  (spec: IndicatorSpec) => {
    const candles = randomCandles({ count: 200 });
    const series = new CandleSeries();
    const indicator = new Indicator(spec, spec.defaults(testTheme()));
    // Each candle arrives twice with the same time, first with provisional prices and then with
    // the final ones. A value left over from the provisional candle would make the comparison
    // below fail.
    for (const candle of candles) {
      indicator.update(
        series,
        series.merge([{ ...candle, low: '1', close: '1', volume: '1' }]) ?? 0,
      );
      indicator.update(series, series.merge([candle]) ?? 0);
    }
    // Index 3 is one candle short of MA5, 4 is the first with it, 19 is the first with MA20 and
    // BOLL, and 199 is the newest.
    for (const index of [3, 4, 19, 50, 199])
      expect(indicator.legend(index, 2)).toEqual(
        newestLegend(spec, candles.slice(0, index + 1), 2),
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
])('assigns an order filled at %i to candle %s', (time, index) => {
  const series = new CandleSeries();
  // Removes the candle at 120,000, so the remaining ones start at 0, 60,000 and 180,000. An order
  // at 130,000 therefore falls into the gap and belongs to the candle before it, index 1.
  const candles = candlesClosingAt(1, 2, 3, 4).toSpliced(2, 1);
  series.merge(candles);
  expect(candleIndexAt(series, time, 240_000)).toBe(index);
});

test("applies the user's own periods and colours to an indicator", () => {
  const theme = testTheme();
  const colours = ['#e91e63ff', '#00bcd4ff', '#ffeb3bff'] as const;
  const configured = configureIndicator(ma, theme, { ma: { values: [2, 7, 30], colours } });
  expect(indicatorSettingsOf(configured)).toMatchObject({ values: [2, 7, 30], colours });
  expect(configured.calcParams.map(({ tips }) => tips.label)).toEqual(['MA2: ', 'MA7: ', 'MA30: ']);
  const band = configureIndicator(boll, theme, { boll: { values: [10, 3], colours } });
  // The band is filled with the first colour at an opacity of 0.1, which is 1a in hexadecimal.
  expect(band).toMatchObject({ calcParam: { n: 10, std: 3 }, fillColor: '#e91e631a' });
  expect(indicatorSettingsOf(band)).toMatchObject({
    parameterNames: ['N', 'STD'],
    arePeriods: [true, false],
  });
  // Without an entry for its ID, an indicator keeps its defaults.
  expect(configureIndicator(boll, theme, {})).toEqual(boll.defaults(theme));
});
