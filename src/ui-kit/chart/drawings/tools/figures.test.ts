/*
 * Checks the drawing tools by sketching them on an artificial chart and reading back labels and
 * traced lines, without painting to a canvas. One group of tests compares numbers and line
 * positions with values worked out by hand, and another covers the outcomes of a forecast. The
 * last one scrolls the chart and compares sketches from the cache with new ones, for each
 * registered tool. All tests share one chart with 60 equal one-minute candles.
 */
import { expect, test } from 'vitest';
import { MINUTE } from '@/lib/dates';
import { testChart } from '../../testing/testChart';
import type { CandleIndex, Px, Value } from '../../units';
import { ChartCoordinates } from '../ChartCoordinates';
import type { Sketch } from '../figure/Sketch';
import { SketchCache } from '../figure/SketchCache';
import { sketchOf } from '../sketchOf';
import { sampleDrawing } from '../testing/sampleDrawing';
import type { DrawingTool } from '../types';
import { forecastOutcomeOf } from './forecast';
import { tools } from './tools';

/** All candles range from 0 to 250, so that each whole price has more than a pixel. */
const candles = Array.from({ length: 60 }, (_, index) => ({
  time: index * MINUTE,
  open: '125',
  high: '250',
  low: '0',
  close: '125',
  volume: '1',
}));
const chart = testChart(candles);
const coordinates = new ChartCoordinates(chart.scene);

type CandlePosition = readonly [CandleIndex, Value];

/**
 * Positions are given in candles and turned into times, which works because candle 0 opens at time
 * 0. An index of 60 or more lies after the last candle.
 */
const draw = (tool: DrawingTool, ...positions: readonly CandlePosition[]): Sketch =>
  sketchOf(
    {
      id: '',
      tool,
      style: { colour: '#448affff', width: 1 },
      points: positions.map(([index, price]) => ({ time: index * MINUTE, price })),
    },
    coordinates,
  );

/**
 * Keeps the order in which the tool wrote its labels, so the tests also fix that order.
 */
const textsOf = ({ labels }: Sketch) => labels.flatMap(({ lines }) => lines);

/** Returns the positions of vertical lines, counted in candles. */
const columnsOf = ({ shapes }: Sketch) => {
  const columns: CandleIndex[] = [];
  for (const { trace } of shapes) {
    const positions: { x: Px; y: Px }[] = [];
    const addPosition = (x: Px, y: Px) => positions.push({ x, y });
    trace({ moveTo: addPosition, lineTo: addPosition } as unknown as CanvasPath);
    const [from, to] = positions;
    // Skips the dashed line between the points of the drawing, which is slanted or has more than
    // two corners.
    if (positions.length !== 2 || !from || !to || from.x !== to.x) continue;
    // The distance from candle 0, divided by the width of a slot, is the candle index. Rounding to
    // two decimals keeps levels such as 47.36 and removes floating-point noise.
    columns.push(Number(((from.x - coordinates.xOf(0)) / chart.time.slot).toFixed(2)));
  }
  return columns;
};

// Labels that would be too close to the previous one are missing from the lists. In the channel,
// the width is 100 - 150 = -50, so level 0.236 is at 200 - 11.8 = 188.20. Level 0.382 would follow
// only 7.3 lower and is left out, while 0.5 at 175.00 has enough room again.
test.each<[DrawingTool, CandlePosition[], string[]]>([
  [
    'fib_retracement',
    [
      [5, 100],
      [15, 200],
    ],
    [
      ...['0 (200.00)', '0.236 (176.40)', '0.382 (161.80)', '0.5 (150.00)', '0.618 (138.20)'],
      ...['0.786 (121.40)', '1 (100.00)', '1.382 (61.80)', '1.5 (50.00)', '1.618 (38.20)', '2 (0)'],
    ],
  ],
  [
    'fib_trend_ext',
    [
      [5, 40],
      [15, 120],
      [20, 80],
    ],
    [
      ...['0 (80.00)', '0.236 (98.88)', '0.382 (110.56)', '0.5 (120.00)', '0.618 (129.44)'],
      ...['0.786 (142.88)', '1 (160.00)', '1.382 (190.56)', '1.5 (200.00)', '1.618 (209.44)'],
      '2 (240.00)',
    ],
  ],
  // Halfway, the line is at 150, so the third point is 50 below it.
  [
    'fib_channel',
    [
      [10, 100],
      [20, 200],
      [15, 100],
    ],
    [
      ...['0 (200.00)', '0.236 (188.20)', '0.5 (175.00)', '0.786 (160.70)', '1 (150.00)'],
      ...['1.382 (130.90)', '1.618 (119.10)', '2 (100.00)'],
    ],
  ],
  [
    'abcd_pattern',
    [
      [0, 100],
      [5, 200],
      [9, 150],
      [14, 240],
    ],
    ['0.500', '1.800', 'A', 'B', 'C', 'D'],
  ],
  [
    'xabcd_pattern',
    [
      [0, 100],
      [5, 200],
      [9, 138.2],
      [14, 176.4],
      [20, 121.4],
    ],
    ['0.618', '0.618', '1.440', '0.786', 'X', 'A', 'B', 'C', 'D'],
  ],
  [
    'info_line',
    [
      [10, 200],
      [45, 150],
    ],
    ['-50.00 (-25.00%)', '35根K线 · 35分'],
  ],
  [
    'long_position',
    [
      [10, 100],
      [20, 130],
      [20, 90],
    ],
    [
      '止盈 130.00',
      '+30.00 (+30.00%)',
      '止损 90.00',
      '-10.00 (-10.00%)',
      '开仓 100.00',
      '盈亏比 3.00',
    ],
  ],
  [
    'price_note',
    [
      [10, 123.45],
      [20, 90],
    ],
    ['123.45'],
  ],
])('%s shows the correct numbers', (tool, positions, texts) => {
  expect(textsOf(draw(tool, ...positions))).toEqual(texts);
});

test.each<[DrawingTool, CandlePosition[], CandleIndex[]]>([
  [
    'fib_timezone',
    [
      [35, 100],
      [37, 120],
    ],
    [35, 37, 39, 41, 45, 51, 61],
  ],
  [
    'fib_trend_time',
    [
      [30, 100],
      [40, 120],
      [45, 110],
    ],
    [45, 47.36, 48.82, 50, 51.18, 52.86, 55, 58.82, 60, 61.18, 65],
  ],
])('%s draws its lines at the correct times', (tool, positions, columns) => {
  expect(columnsOf(draw(tool, ...positions))).toEqual(columns);
});

// Each forecast starts at candle 20 with a price of 125. As all candles range from 0 to 250, a
// price of 250 or 0 is reached by the next candle, and 251 is never reached. Whether 251 counts as
// missed or open depends only on the end, candle 30 or 80.
test.each([
  ['reached before its end', 'reached', 80, 250],
  ['not reached in time', 'missed', 30, 251],
  ['not reached yet', 'open', 80, 251],
  ['reached by a falling price', 'reached', 30, 0],
])('recognises a forecast that is %s', (_, outcome, index, price) => {
  const pointAt = (candle: CandleIndex, value: Value) => ({
    time: candle * MINUTE,
    price: value,
  });
  // Sets the clock to the minute after the last candle opened, so that the result doesn't depend
  // on the real time.
  const scene = { ...chart.scene, now: 60 * MINUTE };
  expect(forecastOutcomeOf(pointAt(20, 125), pointAt(index, price), scene)).toBe(outcome);
});

/** Returns the positions of all labels and of the points on all lines. */
function positionsOf({ labels, shapes, shift }: Sketch): string[] {
  // A reused sketch keeps its coordinates and only changes `shift`, so that has to be added before
  // comparing. Positions are compared in tenths of a pixel, which hides rounding errors.
  const text = (x: Px, y: Px) => `${Math.round(10 * (x + shift))} ${Math.round(10 * y)}`;
  const positions = labels.map(({ at, lines }) => `${lines} ${text(at.x, at.y)}`);
  const addPosition = (x?: Px, y?: Px) => x !== undefined && positions.push(text(x, y ?? 0));
  // Accepts whatever path method a trace calls, and records its first two arguments: the centre of
  // an arc, or the first control point of a curve. Calls without arguments, such as `closePath`,
  // add nothing.
  const path = new Proxy({}, { get: () => addPosition }) as CanvasPath;
  for (const { trace } of shapes) trace(path);
  return positions;
}

test.each(Object.keys(tools) as (keyof typeof tools)[])(
  '%s looks the same whether its sketch was shifted with the candles or made again',
  (tool) => {
    const sample = sampleDrawing(tool, chart.scene, { left: 0.4, width: 0.3 });
    // The cache has to outlive the loop, since a new one for each offset would have no earlier
    // sketch to reuse.
    const cache = new SketchCache();
    for (const offset of [0, -40, -120]) {
      chart.viewport.setOffset(offset);
      const current = new ChartCoordinates(chart.scene);
      const [sketch] = cache.sketchAll([sample], current, null);
      expect(sketch && positionsOf(sketch)).toEqual(positionsOf(sketchOf(sample, current)));
    }
  },
);
