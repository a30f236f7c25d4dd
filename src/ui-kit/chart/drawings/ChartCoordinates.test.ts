/*
 * Tests how times and prices are converted to chart positions and back, how drawings are dragged
 * and snapped, and how stored drawings are read. Most tests build a chart with `chartOf`, whose
 * candles open at fixed minutes after `START`, so the expected indexes can be worked out by hand.
 * The prices are random, so the tests derive their expected prices from the chart or from the
 * drawing instead of fixing them.
 */
import { describe, expect, test } from 'vitest';
import { MINUTE } from '@/lib/dates';
import { createChartType } from '../chartTypes/createChartType';
import { randomCandles } from '../testing/randomCandles';
import { testChart, testRequest } from '../testing/testChart';
import { ChartCoordinates } from './ChartCoordinates';
import { moveDrawing, moveDrawingPoint } from './gestures/moveDrawing';
import { readDrawings } from './readDrawings';
import { sampleDrawing } from './testing/sampleDrawing';
import { tools } from './tools/tools';
import type { Drawing, DrawingTool } from './types';

/** Code of the chart type that shows Renko bricks. */
const RENKO = 4;
const START = Date.UTC(2026, 0, 5);
/** Returns the time this many minutes after `START`. */
const at = (minutes: number) => START + minutes * MINUTE;

/**
 * Returns a chart with `count` candles of `minutes` each. The first one opens `from` minutes after
 * `START`.
 */
function chartOf(key: string, minutes: number, count: number, from = 0) {
  const chart = testChart([]);
  const request = testRequest(key);
  const interval = minutes * MINUTE;
  chart.candles.switchTo(request);
  chart.candles.merge(request, randomCandles({ count, interval, from: at(from) }));
  // `coordinates` is a function because the tests merge candles or change the chart type later,
  // and then need the scene of that moment.
  return { chart, coordinates: () => new ChartCoordinates(chart.scene) };
}

// The cases cover times within, after and before the 80 loaded candles. Minute 1357 is 172 minutes
// after the last candle opens at 1185, so 11 whole intervals are added to index 79, giving 90.
// Minute -20 is rounded down to -2, not towards zero.
describe('finds the candle of a time', () => {
  test.each([
    ['1m', 1, 67, 67],
    ['15m', 15, 67, 4],
    ['1H', 60, 67, 1],
    ['15m', 15, 90 * 15 + 7, 90],
    ['15m', 15, -20, -2],
  ])('on a chart of %s', (key, minutes, minute, index) => {
    const coordinates = chartOf(key, minutes, 80).coordinates();
    expect(coordinates.spotOf({ time: at(minute), price: 1 })).toMatchObject({
      index,
      x: coordinates.xOf(index),
    });
  });

  // The candles first cover minutes 200 to 249, so minute 190 has index -10. With older candles
  // from minute 50 it becomes 140, but its place on the screen must not move.
  test('when older candles are loaded, and where candles are missing', () => {
    const { chart, coordinates } = chartOf('1m', 1, 50, 200);
    const point = { time: at(190), price: 1 };
    const before = coordinates().spotOf(point).x;
    const older = randomCandles({ count: 150, from: at(50) });
    chart.candles.merge(testRequest(), older);
    expect(coordinates().spotOf(point)).toMatchObject({ index: 140, x: before });
    chart.candles.merge(testRequest(), randomCandles({ count: 1, from: at(300) }));
    // Minute 270 is in the gap between the candles of minutes 249 and 300, and belongs to the one
    // before the gap.
    expect(coordinates().spotOf({ time: at(270), price: 1 }).index).toBe(199);
  });

  test('on a chart of bricks, the last of which may have begun long ago', () => {
    const { chart, coordinates } = chartOf('1m', 1, 100);
    const close = chart.candles.displayed.series.newest?.close ?? '';
    // The 50 added candles swing by 50 either way but close where the previous candle closed, so
    // that the last brick stays the last one while time goes on.
    const [high, low] = [50, -50].map((away) => String(Number(close) + away)) as [string, string];
    for (let minute = 100; minute < 150; minute++)
      chart.candles.merge(testRequest(), [
        { time: at(minute), open: close, high, low, close, volume: '1' },
      ]);
    chart.setType(createChartType(RENKO));
    const last = coordinates().scene.candles.length - 1;
    const indexes = [120, 149, 155].map((minute) => coordinates().indexOf(at(minute)));
    // The market's newest candle opens at minute 149. Minute 155 is therefore 6 candles ahead,
    // however long ago the last brick began.
    expect(indexes).toEqual([last, last, last + 6]);
    expect(coordinates().timeAt(last + 6)).toBe(at(155));
  });

  test('on a chart of months, which differ in length', () => {
    // Starts without candles, because the three months are merged below with their real opening
    // times.
    const { chart, coordinates } = chartOf('1M', 1, 0);
    const months = [0, 1, 2].map((month) => Date.UTC(2026, month, 1));
    const candle = randomCandles({ count: 1 });
    chart.candles.merge(
      testRequest('1M'),
      months.flatMap((time) => candle.map((model) => ({ ...model, time }))),
    );
    // Index 11 is nine months after March, the last loaded month. Those months have 275 days, so
    // counting 30 days for each would end five days early.
    const expected = Date.UTC(2026, 11, 1);
    expect(coordinates().timeAt(11)).toBe(expected);
    // One millisecond earlier is still November, which has index 10.
    expect(coordinates().indexOf(expected - 1)).toBe(10);
  });
});

describe('dragging a drawing', () => {
  const { chart, coordinates } = chartOf('15m', 15, 80);
  const line: Drawing = {
    id: 'a',
    tool: 'trend_line',
    style: { colour: '#448affff', width: 1 },
    points: [
      { time: at(60), price: 64_000 },
      // Placed on a 1-minute chart, so it isn't at the start of a 15-minute candle.
      { time: at(10 * 15 + 7), price: 64_100 },
    ],
  };

  test('moves it by whole candles, and keeps the offset of each point within its candle', () => {
    // A drag of 2.9 slots is rounded to 3 candles, or 45 minutes. The second point moves from
    // minute 157 to 202, still 7 minutes into its candle.
    const { slot } = chart.time;
    const from = { x: 100, y: 100 };
    const to = { x: 100 + 2.9 * slot, y: coordinates().yOf(coordinates().priceAt(100) + 50) };
    expect(moveDrawing(line, from, to, coordinates()).points).toEqual([
      { time: at(60 + 45), price: expect.closeTo(64_050, 1) },
      { time: at(13 * 15 + 7), price: expect.closeTo(64_150, 1) },
    ]);
  });

  test('snaps a point to a price of the candle if it is close enough', () => {
    const high = Number(chart.scene.candles.high[70]);
    const spot = coordinates().spotOf({ time: at(70 * 15), price: high });
    // The pointer is 9 pixels above the high: within a reach of 10, but not of 5. In the second
    // case the price stays where the pointer is, which is higher.
    const near = { x: spot.x + 2, y: spot.y - 9 };
    expect(coordinates().snappedPointAt(near, 10)).toEqual({ time: at(70 * 15), price: high });
    expect(coordinates().snappedPointAt(near, 5).price).toBeGreaterThan(high);
  });

  test('keeps the target and the stop of a position on their sides of the entry price', () => {
    const long = sampleDrawing('long_position', chart.scene);
    const [entry, target, stop] = long.points;
    // Drags the target to 10 below the stop. Its price must end at the entry price, while the stop
    // takes over the new time but keeps its own price.
    const later = { time: (target?.time ?? 0) + 30 * MINUTE, price: (stop?.price ?? 0) - 10 };
    expect(moveDrawingPoint(long, 1, later).points).toEqual([
      entry,
      { time: later.time, price: entry?.price },
      { time: later.time, price: stop?.price },
    ]);
  });
});

test('loads the stored drawings of every tool, and skips invalid ones', () => {
  const { scene } = chartOf('15m', 15, 80).chart;
  const drawings = (Object.keys(tools) as DrawingTool[]).map((tool) => sampleDrawing(tool, scene));
  const [first] = drawings;
  const broken = [
    ...[null, 'x', { ...first, tool: 'unheard_of' }, { ...first, points: [] }],
    { ...first, points: [{ time: 'now', price: 1 }] },
    { ...first, style: { colour: 'url(x)', width: 1 } },
  ];
  // Sends the drawings through JSON, so that they are read in the form that they have after being
  // stored as text.
  const stored = JSON.parse(JSON.stringify([...broken, ...drawings]));
  expect(readDrawings(stored)).toEqual(drawings);
  // An object that contains a list isn't accepted in place of the list itself.
  expect(readDrawings({ drawings })).toEqual([]);
});
