/*
 * Runs touch gestures against a chart mounted in a browser and checks what becomes of its
 * drawings. Each test gets its own chart from `showChart`, starts a tool or loads sample drawings,
 * and then touches the canvas or calls `tap` directly. It then compares the stored points, the
 * selection and the number of `onChange` calls with what the gesture should produce. Positions
 * come from the chart's current scene, and short waits between steps let the chart catch up before
 * anything is read.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { drag, pinch } from '../../testing/drag';
import { Chart } from '../Chart';
import { randomCandles } from '../testing/randomCandles';
import { testChart } from '../testing/testChart';
import type { CandleIndex, Point, Px } from '../units';
import { ChartCoordinates } from './ChartCoordinates';
import { createDrawings } from './createDrawings';
import { spotsOf } from './sketchOf';
import { sampleDrawing } from './testing/sampleDrawing';
import { tools } from './tools/tools';
import type { Drawing, DrawingTool } from './types';
import '../../styles.css';

/**
 * The tests pick candles by index, up to 185, so the count must stay above that.
 */
const candles = randomCandles({ count: 200 });
const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

async function showChart() {
  const chart = testChart(candles);
  const drawings = createDrawings(chart);
  const onChange = vi.fn();
  drawings.onChange = onChange;
  chart.setOverlay(drawings);
  const { container } = await render(<Chart chart={chart} />);
  const canvas = container.querySelector('canvas');
  if (!canvas) throw new Error('The chart has no canvas');
  await wait(100);
  // Built anew on each call, because scrolling or zooming changes where a candle lies.
  const coordinates = () => new ChartCoordinates(chart.scene);
  /** Returns the highest price of a candle, with its position on the chart. */
  const high = (index: CandleIndex) => {
    const price = Number(candles[index]?.high);
    return {
      time: candles[index]?.time,
      price,
      x: coordinates().xOf(index),
      y: coordinates().yOf(price),
    };
  };
  // Gestures take page positions while the tests think in canvas positions, so this adds the
  // canvas's current corner.
  const onPage = ({ x, y }: Point) => {
    const { left, top } = canvas.getBoundingClientRect();
    return { x: left + x, y: top + y };
  };
  // A single point makes a tap, several make one drag through all of them. The wait afterwards
  // lets the chart react before the test goes on.
  const touch = async (...points: Point[]) => {
    await drag(points.map(onPage), { pause: 60, exactTimestamps: true });
    await wait(60);
  };
  return { chart, drawings, high, onChange, onPage, coordinates, touch };
}

const moved = ({ x, y }: Point, { dx = 0, dy = 0 }: { dx?: Px; dy?: Px }): Point => ({
  x: x + dx,
  y: y + dy,
});
const pointsOf = (drawings: readonly Drawing[]) => drawings.map(({ points }) => points);
/**
 * Drops the `x` and `y` that `high` adds, so that the result can be compared with a stored point.
 */
const drawingPointOf = ({ price, time }: { price: number; time: number | undefined }) => ({
  time,
  price,
});

test('sets a point on each tap, and snaps it to a price of the candle', async () => {
  const { drawings, high, onChange, touch } = await showChart();
  const [from, to] = [high(170), high(185)];
  drawings.start('trend_line');
  // The tap lands 1 px beside and 7 px above the high, yet the stored point must equal the high
  // exactly, which proves the snapping.
  await touch(moved(from, { dx: 1, dy: -7 }));
  expect(drawings.state).toMatchObject({
    tool: 'trend_line',
    progress: { pointsSet: 1, pointsNeeded: 2 },
  });
  // A drawing that still lacks a point isn't reported as a change.
  expect(onChange).not.toHaveBeenCalled();
  await touch(moved(to, { dx: -1, dy: -7 }));
  expect(pointsOf(drawings.all)).toEqual([[drawingPointOf(from), drawingPointOf(to)]]);
  expect(drawings.state).toMatchObject({ tool: null, selected: drawings.all[0] });
  expect(onChange).toHaveBeenCalledOnce();
});

test('draws a line in a single drag, but only sets a point if the finger rests first', async () => {
  const { drawings, high, touch } = await showChart();
  const [from, to] = [high(170), high(185)];
  drawings.start('ray');
  await touch(from, to);
  expect(pointsOf(drawings.all)).toEqual([[drawingPointOf(from), drawingPointOf(to)]]);
  drawings.start('ray');
  // Eight copies of the same position keep the finger still before it moves on. The drag then sets
  // just the first point instead of completing the ray.
  await touch(...Array(8).fill(from), to);
  expect(drawings.state.progress).toEqual({ pointsSet: 1, pointsNeeded: 2 });
  // Stopping discards the half-finished ray, so the one from the first drag is all that remains.
  drawings.stop();
  expect(drawings.all).toHaveLength(1);
});

test('zooms with two fingers while a tool is selected, without setting a point', async () => {
  const { chart, drawings, onPage } = await showChart();
  const { candleWidth } = chart.scene.config.setting;
  drawings.start('rectangle');
  // The fingers end twice as far apart as they began, which must widen the candles by more than 4.
  await pinch(onPage({ x: 200, y: 150 }), { from: 60, to: 120 });
  expect(chart.scene.config.setting.candleWidth).toBeGreaterThan(candleWidth + 4);
  expect(drawings.state).toMatchObject({ tool: 'rectangle', progress: { pointsSet: 0 } });
});

test('scrolls with two fingers while a tool is selected', async () => {
  const { chart, drawings, onPage } = await showChart();
  const { candleWidth } = chart.scene.config.setting;
  const { offset } = chart.viewport;
  drawings.start('trend_line');
  await pinch(onPage({ x: 150, y: 150 }), { from: 80, to: 80, dx: 100 });
  // A precision of -1 accepts a difference below 5. For the candle width, a precision of 1 accepts
  // less than 0.05, so scrolling must hardly zoom.
  expect(chart.viewport.offset).toBeCloseTo(offset + 100, -1);
  expect(chart.scene.config.setting.candleWidth).toBeCloseTo(candleWidth, 1);
  expect(drawings.state).toMatchObject({ tool: 'trend_line', progress: { pointsSet: 0 } });
});

test('hides the texts of drawings that are scrolled out of view', async () => {
  const { chart, drawings } = await showChart();
  const tools = ['info_line', 'long_position', 'forecast'] as const;
  drawings.load(tools.map((tool) => sampleDrawing(tool, chart.scene, { left: 0.3, width: 0.2 })));
  // The spy still calls the real `paint` and records what it returns. The last result has five
  // entries while the three drawings are in view, and none after the scroll by 800.
  const paint = vi.spyOn(drawings, 'paint');
  await wait(60);
  expect(paint.mock.results.at(-1)?.value).toHaveLength(5);
  chart.viewport.setOffset(chart.viewport.offset + 800);
  await wait(60);
  expect(paint.mock.results.at(-1)?.value).toEqual([]);
});

test('moves a selected drawing or its points, and scrolls the chart on any other drag', async () => {
  const { chart, drawings, high, coordinates, touch } = await showChart();
  const line = sampleDrawing('trend_line', chart.scene, { left: 0.2, width: 0.4 });
  drawings.load([line]);
  await wait(60);
  // These positions belong to the line as loaded. They aren't updated when the line moves, so
  // later steps add the shift themselves.
  const [from, to] = spotsOf(line, coordinates());
  if (!from || !to) throw new Error('The line has no two points');
  const middle = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 };
  const { offset } = chart.viewport;
  // A tap 8 px below the line still selects it. The drags that follow rely on this selection.
  await touch(moved(middle, { dy: 8 }));
  expect(drawings.state.selected).toEqual(line);

  const { slot } = chart.time;
  // Three slots to the right add three minutes to the time, and 30 px down lowers the price, since
  // `y` grows downwards.
  await touch(middle, moved(middle, { dx: 3 * slot, dy: 30 }));
  const movedLine = drawings.all[0];
  const shift = (movedLine?.points[0]?.time ?? 0) - (line.points[0]?.time ?? 0);
  expect(shift).toBe(3 * 60_000);
  expect(movedLine?.points[0]?.price).toBeLessThan(line.points[0]?.price ?? 0);

  const target = high(175);
  // The second point now lies where the previous drag has left it. Grabbing it there must move
  // this point alone, and the first one keeps its place.
  await touch(moved(to, { dx: 3 * slot, dy: 30 }), target);
  expect(pointsOf(drawings.all)).toEqual([[movedLine?.points[0], drawingPointOf(target)]]);
  expect(chart.viewport.offset).toBe(offset);

  await touch({ x: 40, y: 40 });
  expect(drawings.state.selected).toBeNull();
  // With nothing selected, the drag scrolls the chart. `offset` is still a valid start value,
  // because the check above has shown that it hadn't changed.
  await touch(from, moved(from, { dx: 60 }));
  expect(chart.viewport.offset).toBeGreaterThan(offset + 40);
});

test('erases every drawing that the eraser touches', async () => {
  const { chart, drawings, onChange, touch } = await showChart();
  const samples = [0.1, 0.4, 0.7].map((left) =>
    sampleDrawing('rectangle', chart.scene, { left, width: 0.1 }),
  );
  drawings.load(samples);
  drawings.start('eraser');
  const { right, top, bottom } = chart.scene.main.rect;
  const at = (x: number) => ({ x: x * right, y: top + 0.5 * (bottom - top) });
  // The drag runs from 5% to 55% of the width, so it crosses the rectangles that start at 10% and
  // 40% but stops before the one at 70%. Erasing both counts as one change.
  await touch(at(0.05), at(0.55));
  expect(drawings.all).toEqual(samples.slice(2));
  expect(onChange).toHaveBeenCalledOnce();
  expect(drawings.state.tool).toBe('eraser');
});

test('ends a path when its last point is tapped again, or when `finish()` is called', async () => {
  const { drawings, touch } = await showChart();
  const points = [100, 160, 220].map((x) => ({ x, y: x }));
  drawings.start('path');
  // The extra tap is about 6 px from the last point, at 220, 220. It ends the path instead of
  // adding a fourth point.
  for (const point of [...points, { x: 226, y: 222 }]) await touch(point);
  expect(drawings.all[0]?.points).toHaveLength(3);
  drawings.start('path');
  for (const point of points.slice(1)) await touch(point);
  drawings.finish();
  expect(drawings.all[1]?.points).toHaveLength(2);
});

test('keeps an unfinished path when the user stops drawing, but not a single point', async () => {
  const { drawings, onChange, touch } = await showChart();
  drawings.start('path');
  await touch({ x: 100, y: 100 });
  drawings.stop();
  expect(drawings.all).toEqual([]);
  drawings.start('path');
  // Three points are enough to keep the path. The single `onChange` call below belongs to it, as
  // the discarded point doesn't cause one.
  for (const x of [100, 160, 220]) await touch({ x, y: x });
  drawings.stop();
  expect(drawings.all[0]?.points).toHaveLength(3);
  expect(drawings.state).toMatchObject({ tool: null, selected: null });
  expect(onChange).toHaveBeenCalledOnce();
});

test('asks for the text of a note, and keeps the note only once it has a text', async () => {
  const { drawings, touch } = await showChart();
  drawings.start('note');
  await touch({ x: 200, y: 150 });
  const { awaitingContent } = drawings.state;
  expect(drawings.all).toEqual([]);
  // Loading saved drawings while the note waits for its text must not lose the note, or the change
  // below would find nothing to complete.
  drawings.load([], { keepsNote: true });
  drawings.change(awaitingContent?.id ?? '', { text: 'Breakout' });
  expect(drawings.state.awaitingContent).toBeNull();
  expect(drawings.all).toMatchObject([{ tool: 'note', text: 'Breakout' }]);
});

test('keeps the brush selected after a line, and reuses the last chosen style', async () => {
  const { drawings, touch } = await showChart();
  const style = { colour: '#f44336ff', width: 4 } as const;
  drawings.start('brush');
  await touch({ x: 100, y: 100 }, { x: 200, y: 140 });
  expect(drawings.state).toMatchObject({ tool: 'brush', selected: null });
  // Changing the style of a finished line also sets the style with which the next brush line
  // starts.
  drawings.change(drawings.all[0]?.id ?? '', { style });
  drawings.start('brush');
  // The finger goes up and comes back down, so the line has one turning point between its ends and
  // stores three points.
  await touch({ x: 100, y: 300 }, { x: 150, y: 170 }, { x: 200, y: 300 });
  expect(drawings.all.map((line) => line.style)).toEqual([style, style]);
  // Only turning points are stored, not every move of the finger.
  expect(drawings.all.map(({ points }) => points.length)).toEqual([2, 3]);
  // The line still passes through the place where the finger has turned.
  drawings.stop();
  await touch({ x: 150, y: 170 });
  expect(drawings.state.selected).toEqual(drawings.all[1]);
});

test('removes a measurement on the next tap', async () => {
  const { drawings, touch } = await showChart();
  drawings.start('measure');
  await touch({ x: 100, y: 200 });
  await touch({ x: 200, y: 100 });
  expect([drawings.all, drawings.state.tool]).toEqual([[], null]);
  // The first tap is used up by removing the measurement. The second finds nothing and returns
  // false.
  expect(drawings.tap({ x: 300, y: 50 })).toBe(true);
  expect(drawings.tap({ x: 300, y: 50 })).toBe(false);
});

test('selects the drawings of every tool on a tap', async () => {
  const { chart, drawings, coordinates } = await showChart();
  // Collects the tools that fail instead of stopping at the first, so that a failure names them
  // all.
  const untouched: DrawingTool[] = [];
  for (const tool of Object.keys(tools) as DrawingTool[]) {
    // A finished measurement isn't kept among the drawings, and the next tap removes it instead of
    // selecting it.
    if (tool === 'measure') continue;
    const sample = sampleDrawing(tool, chart.scene, { left: 0.3, width: 0.3 });
    drawings.load([sample]);
    // Callbacks run before their frame is painted, so waiting for a second one ensures that a
    // whole frame has passed since loading.
    await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    const [{ x, y } = { x: 0, y: 0 }, other] = spotsOf(sample, coordinates());
    // The points of an ellipse are corners of the rectangle around it, so tap its edge instead.
    drawings.tap(tool === 'ellipse' && other ? { x: (x + other.x) / 2, y: other.y } : { x, y });
    if (drawings.state.selected?.tool !== tool) untouched.push(tool);
  }
  expect(untouched).toEqual([]);
  drawings.setHidden(true);
  expect(drawings.tap({ x: 200, y: 150 })).toBe(false);
});
