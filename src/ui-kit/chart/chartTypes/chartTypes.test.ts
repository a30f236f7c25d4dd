/*
 * Checks the candles and lines that are derived from market candles, at three levels. The
 * functions that add lines are run on bare lists of prices, then through `ClosingPriceLines` with
 * a market series that grows at both ends, and finally as chart types of a whole chart. In the
 * live tests, the index returned by `market.merge` is passed on to `update`, so the market has to
 * be merged first.
 */
import { describe, expect, test } from 'vitest';
import { MINUTE } from '@/lib/dates';
import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import { randomCandles } from '../testing/randomCandles';
import { testChart, testRequest } from '../testing/testChart';
import {
  addKagiLines,
  addLineBreakLines,
  addPointFigureColumns,
  addRenkoBricks,
} from './addPriceLines';
import { type AddPriceLines, averageTrueRange, ClosingPriceLines } from './closingPriceLines';
import { createChartType } from './createChartType';
import { deriveHeikinAshi } from './heikinAshi';

const candleOf = (
  index: number,
  [open, high, low, close]: readonly [number, number, number, number],
): CandleModel => ({
  time: index * MINUTE,
  open: String(open),
  high: String(high),
  low: String(low),
  close: String(close),
  volume: '6',
});

/** Returns candles with these closing prices. Each has a range of 10, so the bricks are 10 high. */
const candlesClosingAt = (...prices: readonly number[]) =>
  prices.map((price, index) => candleOf(index, [price, price + 5, price - 5, price]));

function seriesOf(candles: readonly CandleModel[]): CandleSeries {
  const series = new CandleSeries();
  series.merge(candles);
  return series;
}

/**
 * Describes a first update with new candles. Tests that continue with the same series override
 * `isNewSeries` with false, which lets the brick size stay as it was.
 */
const change = { request: testRequest('1m'), isNewSeries: true };

/** Returns every line as `open>close`. */
function linesOf(addLines: AddPriceLines, size: number, prices: readonly number[]): string {
  const lines: { open: number; close: number }[] = [];
  for (const price of prices) addLines(lines, price, { size, start: prices[0] ?? 0 });
  return lines.map(({ close, open }) => `${open}>${close}`).join(' ');
}

test('calculates Heikin Ashi candles', () => {
  const market = seriesOf([
    candleOf(0, [10, 12, 9, 11]),
    candleOf(1, [11, 15, 10, 14]),
    candleOf(2, [14, 14, 8, 9]),
  ]);
  const averaged = deriveHeikinAshi();
  averaged.update(market, 0, change);
  const { close, high, low, open } = averaged.series;
  // The close is the mean of the four prices: (10 + 12 + 9 + 11) / 4 = 10.5. The open is the
  // middle of the previous averaged candle: (10.5 + 12.5) / 2 = 11.5 for the third. The first one
  // has no predecessor and takes the middle of its own open and close.
  expect([0, 1, 2].map((index) => [open[index], high[index], low[index], close[index]])).toEqual([
    [10.5, 12, 9, 10.5],
    [10.5, 15, 10, 12.5],
    [11.5, 14, 8, 11.25],
  ]);
});

// The expected lines were worked out by hand.
describe('lines derived from closing prices', () => {
  // Prices next to a threshold show where it lies. After the brick 120>130, a price of 111 adds
  // nothing, but 109 completes 120>110. The Kagi line ending at 118 ignores 109 and turns at 108.
  // The column ending at 130 ignores 109 and turns at 100, starting one box lower, at 120.
  test.each<[string, AddPriceLines, readonly number[], string]>([
    [
      'a brick for every 10, and turns only after 20',
      addRenkoBricks,
      [103, 109, 111, 119, 120, 134, 121, 111, 109, 100, 119, 120],
      '100>110 110>120 120>130 120>110 110>100 110>120',
    ],
    [
      'bricks for a price that falls first',
      addRenkoBricks,
      [103, 95, 90, 109, 110],
      '100>90 100>110',
    ],
    [
      'a line for every new high until the price breaks the last three lines',
      addLineBreakLines,
      [100, 104, 103, 108, 107, 111, 105, 101, 100, 99, 102, 97, 109, 112],
      '100>104 104>108 108>111 108>99 99>97 99>112',
    ],
    [
      'a line that turns only after 10',
      addKagiLines,
      [100, 105, 111, 118, 109, 112, 108, 95, 104, 105, 103],
      '100>118 118>95 95>105',
    ],
    [
      'columns of boxes that turn only after three boxes',
      addPointFigureColumns,
      [101, 112, 125, 131, 109, 100, 95, 89, 113, 119, 120, 151, 121, 120],
      '100>130 120>90 100>150 140>120',
    ],
  ])('draws %s', (_, addLines, prices, lines) => {
    expect(linesOf(addLines, 10, prices)).toBe(lines);
  });
});

// The second candle opens above the previous close of 10, so its own range of 2 would miss the
// jump.
test('includes the previous closing price in the true range', () => {
  const market = seriesOf([
    candleOf(0, [10, 12, 9, 10]),
    candleOf(1, [15, 16, 14, 15]),
    candleOf(2, [15, 17, 13, 14]),
  ]);
  // The true ranges are 3, 16 - 10 = 6, and 4.
  expect(averageTrueRange(market)).toBeCloseTo(13 / 3, 12);
});

const LINE_FUNCTIONS = { addRenkoBricks, addLineBreakLines, addKagiLines, addPointFigureColumns };

test.each(Object.entries(LINE_FUNCTIONS))(
  '%s: draws the same lines whether the candles arrive one by one or all at the same time',
  (_, addLines) => {
    const candles = randomCandles({ count: 400 });
    const live = new ClosingPriceLines(addLines);
    // Starts with the middle of the history, so that newer candles can be added one by one and
    // older ones as a page.
    const market = seriesOf(candles.slice(100, 300));
    live.update(market, 0, change);
    const { size } = live;
    for (const candle of candles.slice(300)) {
      // The newest candle first closes at its high and then gets its final close. Lines drawn for
      // the first price must be taken back, or they would remain as extra lines.
      const intermediate = { ...candle, close: candle.high };
      for (const pushed of [intermediate, candle]) {
        live.update(market, market.merge([pushed]) ?? 0, { ...change, isNewSeries: false });
      }
    }
    // Older candles move the starting price to an earlier close, so the lines have to be worked
    // out again from the beginning. The size must not change with them.
    live.update(market, market.merge(candles.slice(0, 100)) ?? 0, {
      ...change,
      isNewSeries: false,
    });
    expect(live.size).toBe(size);
    const lines: { open: number; close: number }[] = [];
    const measures = { size, start: Number(candles[0]?.close) };
    for (const { close } of candles) addLines(lines, Number(close), measures);
    const { close, length, open, time } = live.series;
    expect(length).toBe(lines.length);
    lines.forEach((line, index) => {
      expect([open[index], close[index]]).toEqual([
        expect.closeTo(line.open, 6),
        expect.closeTo(line.close, 6),
      ]);
      // Several lines can come from one candle, and still need different, rising times.
      if (index > 0) expect(time[index]).toBeGreaterThan(time[index - 1] as number);
    });
  },
);

test("draws a flat line while the price doesn't move, and replaces it with the first brick", () => {
  const bricks = new ClosingPriceLines(addRenkoBricks);
  const market = seriesOf(candlesClosingAt(...Array(20).fill(100)));
  bricks.update(market, 0, change);
  expect([bricks.size, bricks.series.length]).toEqual([10, 1]);
  // The 21st candle, so its time is minute 20. Its close of 121 completes two bricks, which share
  // that minute: they begin at 20 and 20.5.
  const next = candlesClosingAt(...Array(20).fill(100), 121).slice(-1);
  bricks.update(market, market.merge(next) ?? 0, { ...change, isNewSeries: false });
  expect(bricks.series.models.map(({ close, time }) => [close, time])).toEqual([
    ['110', 20 * MINUTE],
    ['120', 20.5 * MINUTE],
  ]);
});

test('limits the number of bricks after the market has become quiet', () => {
  const bricks = new ClosingPriceLines(addRenkoBricks);
  // Fourteen candles without any range, placed after the first three. The average range of the
  // newest candles is then 0, and the lower limit of 0.0001 of the price decides: 60,000 gives 6.
  const quiet = Array.from({ length: 14 }, (_, index) =>
    candleOf(index + 3, [60_000, 60_000, 60_000, 60_000]),
  );
  const market = seriesOf([...candlesClosingAt(50_000, 70_000, 60_000), ...quiet]);
  bricks.update(market, 0, change);
  // In boxes of 6, the price starts at 8333, rises to 11,666 and falls back to 10,000. That makes
  // 3333 bricks up and 1665 down, as turning skips one box.
  expect([bricks.size, bricks.series.length]).toEqual([6, 4998]);
});

test('keeps showing the latest market price when the chart type changes', () => {
  const candles = randomCandles({ count: 300 });
  const chart = testChart(candles);
  const last = candles.at(-1);
  // Heikin Ashi, Renko, line break, Kagi, point and figure, candles.
  for (const type of [8, 4, 7, 5, 6, 1]) {
    chart.setType(createChartType(type));
    expect(chart.newestPrice).toBe(last?.close);
    // Compared by identity: the scene keeps the market's own candle, even while derived ones are
    // painted.
    expect(chart.scene.market.newest).toBe(last);
    expect(chart.scene.time.count).toBe(chart.series.length);
  }
  // Back to plain candles, the series has one entry per market candle again.
  expect(chart.series.length).toBe(300);
});
