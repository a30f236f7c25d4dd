/*
 * Checks how candles, prices and panes are laid out. The time scale and the grid lines are tested
 * alone, with numbers that can be worked out by hand. The other tests build a whole chart, change
 * it through its viewport, settings, candles or size, and then read the scene again, because a
 * scene holds the positions of one moment.
 */
import { describe, expect, test } from 'vitest';
import type { CandleModel } from '../candles/CandleModel';
import { indicatorKeysCodec } from '../config/IndicatorKey';
import { gridRows } from '../paint/paintGrid';
import { randomCandles } from '../testing/randomCandles';
import { testChart, testRequest } from '../testing/testChart';
import { TimeScale } from './TimeScale';

/**
 * A slot is 10 wide, 9 plus 1, so 100 candles overflow a chart of 300 by 700. The gap may take a
 * fifth of the width, which is 60.
 */
const widths = {
  candleWidth: 9,
  candleFixedSpacing: 1,
  candleSpacingParts: 7,
  pixel: 1,
  minPaintBlankRate: 0.2,
  alwaysCalculateScreenOfCandlesIfEnough: false,
};

describe('the time scale', () => {
  // At offset 25, two whole slots are hidden, so `end` is 98. The remaining 5 widen the view to
  // 305, which touches 31 slots, so `first` is 67. At -45 only 255 is left for candles, or 26
  // slots.
  test.each([
    [0, 70, 100],
    [25, 67, 98],
    [-45, 74, 100],
    [900, 0, 10],
  ])('at offset %i, shows the candles from %i up to %i', (offset, first, end) => {
    expect(new TimeScale(widths, 100, 0, 300, offset).visible).toEqual({ first, end });
  });

  test('starts at the left edge if there are only a few candles', () => {
    const few = new TimeScale(widths, 20, 0, 300);
    // 20 candles take 200 and leave 100 free. Offset -100 therefore puts the oldest at the left
    // edge, and the requested gap of 50 gives way to it.
    expect([few.minOffset, few.maxOffset, few.initialOffset(50)]).toEqual([-100, -40, -100]);
    expect(new TimeScale(widths, 20, 0, 300, -100).xOf(0)).toBe(5);
    expect(new TimeScale(widths, 100, 0, 300).initialOffset(50)).toBe(-50);
  });

  test('assigns each position to one candle', () => {
    const time = new TimeScale(widths, 100, 0, 300, 25);
    for (const index of [67, 80, 97]) {
      expect(time.indexAt(time.xOf(index) + 4)).toBe(index);
      expect(time.snap(time.xOf(index) - 4)).toBe(time.xOf(index));
    }
    // The newest candle ends at 255. Half a slot further right, `indexAt` truncates -0.5 to 0 and
    // still returns the newest.
    expect(new TimeScale(widths, 100, 0, 300, -45).indexAt(260)).toBe(99);
  });

  test('keeps the distances between candles while they move', () => {
    const distances = [0, 0.3, 0.7, 1.9].map((offset) => {
      // A slot of 6.4 makes rounding visible. If the offset weren't rounded first, the distance
      // would be 7 at offset 0 but 6 at 0.7.
      const time = new TimeScale({ ...widths, candleWidth: 5.4 }, 100, 0, 300, offset);
      return Math.round(time.xOf(91)) - Math.round(time.xOf(90));
    });
    expect(new Set(distances).size).toBe(1);
  });
});

test('places horizontal grid lines from the bottom up', () => {
  const rect = { left: 0, top: 0, right: 300, bottom: 200 };
  // Columns are 75 wide and rows 0.64 of that, 48. The line at the top edge doesn't follow this
  // step, so it is only 8 from the next.
  expect(gridRows(rect, 4)).toEqual([0, 8, 56, 104, 152, 200]);
  expect(gridRows(rect, 0)).toEqual([0, 200]);
  expect(gridRows({ ...rect, bottom: 0 }, 4)).toEqual([]);
});

describe('the price range', () => {
  const chartWithPrices = (...prices: string[]) => {
    const candles = prices.map((price, index) => ({
      time: index * 60_000,
      open: price,
      high: price,
      low: price,
      close: price,
      volume: '1',
    }));
    const chart = testChart(candles);
    return { chart, range: chart.scene.main.scale.range };
  };

  // The margin is 1% of the price but at least 0.01, which applies to 0.5. For the tiny price that
  // would go below zero, so half the price is the limit.
  test.each([
    ['0.5', 0.49, 0.51],
    ['100000', 99_000, 101_000],
    ['0.00000001', 0.000000005, 0.000000015],
  ])('leaves space above and below a constant price of %s', (price, min, max) => {
    const { range } = chartWithPrices(...Array(30).fill(price));
    expect(range.min).toBeCloseTo(min, 12);
    expect(range.max).toBeCloseTo(max, 12);
  });

  test('includes the newest price, as long as the visible candles keep half of the height', () => {
    const { chart } = chartWithPrices(
      ...Array.from({ length: 400 }, (_, index) => String(1000 + index)),
    );
    chart.viewport.setOffset(chart.scene.time.maxOffset);
    const { candles, end, first, main } = chart.scene;
    const lowest = candles.low[first] ?? 0;
    const highest = candles.high[end - 1] ?? 0;
    // The newest price, 1399, is far above the oldest candles, so the range grows by their own
    // span and no more.
    expect(main.scale.range).toEqual({ min: lowest, max: highest + (highest - lowest) });
  });

  test('stays as the user has set it, until the chart returns to the newest candle', () => {
    const chart = testChart(randomCandles({ count: 400 }));
    const before = chart.scene.main.scale.range;
    const height = chart.scene.main.area.bottom - chart.scene.main.area.top;
    // Half the height is worth half the range at this scale, so the centre lands on the former
    // maximum. Stretching then keeps that centre.
    chart.viewport.movePrices(height / 2);
    chart.viewport.stretchPrices(height);
    const { max, min } = chart.scene.main.scale.range;
    expect(max - min).toBeCloseTo((before.max - before.min) * 6);
    expect((max + min) / 2).toBeCloseTo(before.max);
    chart.viewport.resetToLatest();
    expect(chart.scene.main.scale.range).toEqual(before);
  });

  test('always includes some of the visible candles when the user has set it', () => {
    const { chart } = chartWithPrices(
      ...Array.from({ length: 400 }, (_, index) => String(1000 + index)),
    );
    const visiblePrices = () => {
      const { candles, end, first, main } = chart.scene;
      const prices = candles.close.subarray(first, end);
      return prices.filter((price) => price > main.scale.range.min && price < main.scale.range.max);
    };
    // A small drag is enough to set the range near the newest prices, which the oldest candles are
    // far below.
    chart.viewport.movePrices(1);
    chart.viewport.setOffset(chart.time.maxOffset);
    expect(visiblePrices().length).toBeGreaterThan(5);
    for (let drag = 0; drag < 9; drag++) chart.viewport.movePrices(200);
    expect(visiblePrices().length).toBeGreaterThan(5);
  });
});

test("fills the gap on the right with new candles, and doesn't move older ones that are in view", () => {
  const candles = randomCandles({ count: 400 });
  const chart = testChart(candles.slice(0, 397));
  const { slot } = chart.scene.time;
  const merge = (index: number) =>
    chart.candles.merge(chart.candles.request, candles.slice(index, index + 1));
  // The first new candle uses up one slot of the gap. The second finds only half a slot, so the
  // offset stops at 0.
  chart.viewport.setOffset(-1.5 * slot);
  const x = chart.scene.time.xOf(390);
  merge(397);
  expect(chart.scene.time.xOf(390)).toBeCloseTo(x, 0);
  merge(398);
  expect(chart.viewport.offset).toBe(0);
  chart.viewport.setOffset(100);
  const later = chart.scene.time.xOf(380);
  merge(399);
  expect(chart.scene.time.xOf(380)).toBeCloseTo(later, 0);
});

test('divides the height among the panes of a chart that fills a fixed area', () => {
  const chart = testChart(randomCandles({ count: 50 }));
  // The time axis takes 24 and the volume pane 50, which with 360 makes 434.
  expect(chart.state.getState()).toMatchObject({ mainHeight: 360, size: { height: 434 } });
  chart.setCanvasSize({ width: 800, height: 300 });
  // An empty size is expected to be ignored, so the width stays 800.
  chart.setCanvasSize({ width: 0, height: 0 });
  expect(chart.state.getState()).toMatchObject({ mainHeight: 226, size: { width: 800 } });
  chart.settings.removeIndicator('sub', { id: 'volMa', label: '' });
  expect(chart.scene.main.rect.bottom).toBe(276);
  chart.setChartWidth(390);
  expect(chart.state.getState()).toMatchObject({ mainHeight: 360, size: { height: 384 } });
});

describe('the panes of indicators', () => {
  const chartWith = (candles: readonly CandleModel[], ...sub: string[]) => {
    const chart = testChart(candles);
    const { settings } = chart;
    settings.apply({ ...settings.config, main: [], sub: indicatorKeysCodec.read(sub) });
    return chart;
  };

  test('leave half of the height to the candles in a low chart', () => {
    const chart = chartWith(randomCandles({ count: 100 }), 'rsi', 'kdj', 'macd');
    const heights = () => {
      const { main, sub } = chart.scene;
      return [main, ...sub].map(({ rect }) => Math.round(rect.bottom - rect.top));
    };
    expect(heights()).toEqual([360, 24, 50, 50, 60]);
    chart.setCanvasSize({ width: 640, height: 250 });
    // Half of 250 goes to the candles and 24 to the time axis. The other 101 is shared by panes
    // that want 160, so each shrinks to about 63%.
    expect(heights()).toEqual([125, 24, 32, 32, 38]);
    expect(chart.state.getState().mainHeight).toBeCloseTo(125);
  });

  test('show a constant value in the middle', () => {
    const price = { open: '5', high: '5', low: '5', close: '5', volume: '1' };
    const still = Array.from({ length: 30 }, (_, index) => ({ time: index * 60_000, ...price }));
    // The first pane in `sub` is the time axis, so the indicator is at 1. Its constant 50 gets a
    // range from 0 to 100.
    const { area, scale } = chartWith(still, 'kdj').scene.sub[1] ?? {};
    expect(scale?.yOf(50)).toBeCloseTo(((area?.top ?? 0) + (area?.bottom ?? 0)) / 2);
  });
});

test('leaves a gap after the newest candle that is wide enough for long prices', () => {
  const chart = testChart(randomCandles({ count: 400 }));
  // A function, so that it reads the current time scale after the switch. 390 is the right edge of
  // the test chart.
  const gap = () => 390 - chart.time.newestEdge;
  const defaultGap = gap();
  chart.candles.switchTo({ ...testRequest('1m', 'PEPEUSDT'), precision: 14 });
  chart.candles.merge(chart.candles.request, randomCandles({ count: 400 }));
  expect(gap()).toBeGreaterThan(defaultGap);
});
