/*
 * Operates a chart in a real browser with simulated fingers, and checks the result in its
 * viewport, scene and settings or in what is drawn on its canvases. Most tests start with
 * `showChart`, make a gesture or change the chart directly, then wait for frames before they look.
 * The candles are random but shared, so charts within a run show the same data.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag, pinch } from '../testing/drag';
import { Chart } from './Chart';
import { Fling } from './gestures/Fling';
import { randomCandles } from './testing/randomCandles';
import { testChart } from './testing/testChart';
import '../styles.css';

const candles = randomCandles({ count: 400 });
const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

/**
 * The surrounding element is 1500 pixels high, which leaves the page room to scroll. The pause
 * before returning gives the chart time to lay out, since tests read its scene and offsets
 * straight away.
 */
async function showChart() {
  const chart = testChart(candles);
  const onButtonClick = vi.fn();
  const { container, getByRole, unmount } = await render(
    <div style={{ height: 1500 }}>
      <Chart chart={chart}>
        <button type="button" onClick={onButtonClick}>
          Enlarge
        </button>
      </Chart>
    </div>,
  );
  const canvas = container.querySelector('canvas');
  if (!canvas) throw new Error('The chart has no canvas');
  await wait(100);
  /** Returns a point on the page, relative to the centre of the chart. */
  const point = (dx: number, dy = -60) => centrePointOf(canvas, dx, dy);
  return { canvas, chart, getByRole, onButton: onButtonClick, point, unmount };
}

test('scrolls the candles with the finger, and loads older ones before the oldest is reached', async () => {
  const { chart, point } = await showChart();
  const loadOlder = vi.fn(async () => []);
  chart.loadOlder = loadOlder;
  const before = chart.viewport.offset;
  await drag([point(-150), point(50)], { pause: 150 });
  const moved = chart.viewport.offset - before;
  // The finger moves 200 pixels. The lower bound leaves room for a few that are lost before the
  // drag is recognized, the upper one rules out any spin after the finger is lifted.
  expect(moved).toBeGreaterThan(180);
  expect(moved).toBeLessThan(201);
  expect(chart.state.getState().isScrolledBack).toBe(true);
  expect(loadOlder).not.toHaveBeenCalled();
  // 600 pixels before the oldest candle, a drag of 200 comes close enough to load more without
  // reaching the end.
  chart.viewport.setOffset(chart.time.maxOffset - 600);
  await drag([point(-150), point(50)], { pause: 150 });
  expect(loadOlder).toHaveBeenCalledOnce();
  // The response was empty, so the next touch requests older candles again.
  await drag([point(-150), point(50)], { pause: 150 });
  expect(loadOlder).toHaveBeenCalledTimes(2);
});

test('keeps scrolling after a fling, and stops at the newest candle', async () => {
  const { chart } = await showChart();
  const fling = new Fling(chart);
  const before = chart.viewport.offset;
  fling.start(1000);
  // A fling at 1000 comes to rest 500 further on. The next one is far too fast for the remaining
  // distance, so it has to end exactly at the limit.
  await vi.waitFor(() => expect(chart.viewport.offset).toBeCloseTo(before + 500), 3000);
  fling.start(-100_000);
  await vi.waitFor(() => expect(chart.viewport.offset).toBe(chart.time.minOffset), 3000);
});

test('scrolls the page on a vertical drag, but stretches the prices on a drag along the price axis', async () => {
  const { chart, point } = await showChart();
  const span = () => chart.scene.main.scale.range.max - chart.scene.main.scale.range.min;
  const before = span();
  await drag([point(170, 0), point(170, 80)], { pause: 50 });
  expect(span()).toBeGreaterThan(before * 1.3);
  expect(window.scrollY).toBe(0);
  chart.viewport.resetToLatest();
  await drag([point(-50, 100), point(-50, -100)], { pause: 50 });
  // The browser scrolls the page in its own time, so the position is polled. Afterwards the page
  // is scrolled back, as later tests share it.
  await vi.waitFor(() => expect(window.scrollY).toBeGreaterThan(100));
  expect(span()).toBe(before);
  window.scrollTo(0, 0);
});

test('moves the prices of an enlarged chart only on a mostly vertical drag', async () => {
  const { chart, point } = await showChart();
  chart.movesPrices = true;
  // 200 pixels across and 40 down counts as scrolling and leaves the price range automatic. The
  // second drag, 10 across and 60 down, sets a manual one.
  await drag([point(-150, 0), point(50, 40)], { pause: 50 });
  expect(chart.viewport.manualPriceRange).toBeNull();
  await drag([point(-50, 0), point(-40, 60)], { pause: 50 });
  expect(chart.viewport.manualPriceRange).not.toBeNull();
});

test('zooms the candles around the midpoint of a pinch', async () => {
  const { chart, point } = await showChart();
  const { x } = point(0);
  const { candleWidth } = chart.scene.config.setting;
  const index = chart.scene.time.indexAt(x);
  await pinch(point(0), { from: 60, to: 120 });
  // The fingers move 60 pixels further apart, which widens each candle by 8. The candle under the
  // midpoint may shift by one at most.
  expect(chart.scene.config.setting.candleWidth).toBeCloseTo(candleWidth + 8);
  expect(Math.abs(chart.scene.time.indexAt(x) - index)).toBeLessThanOrEqual(1);
});

test('shows the crosshair on a tap, moves it with the finger, and hides it on the next tap or after a long press', async () => {
  const { chart, point } = await showChart();
  await drag([point(-100)]);
  const { cross } = chart.viewport;
  expect(cross).not.toBeNull();
  await drag([point(0), point(60, -20)], { pause: 50 });
  expect(chart.viewport.cross?.x).toBeGreaterThan((cross?.x ?? 0) + 40);
  await drag([point(0)]);
  expect(chart.viewport.cross).toBeNull();
  await drag([point(0)], { pause: 700 });
  expect(chart.viewport.cross).toBeNull();
});

test('shows the price at the crosshair everywhere, but the time only where there is a candle', async () => {
  const { chart } = await showChart();
  // The tooltip would add texts of its own to those that are recorded.
  chart.settings.apply({
    ...chart.settings.config,
    tooltip: { ...chart.settings.config.tooltip, show: false },
  });
  const fillText = vi.spyOn(CanvasRenderingContext2D.prototype, 'fillText');
  // Returns the texts drawn for the crosshair at `x`. The first call brings it there and lets
  // everything settle. The second moves it by one pixel in height, so that only the crosshair's
  // layer is painted while texts are recorded.
  const textsAt = async (x: number) => {
    chart.viewport.showCross({ x, y: 100 });
    await wait(100);
    fillText.mockClear();
    chart.viewport.showCross({ x, y: 101 });
    await wait(100);
    return fillText.mock.calls.map(([text]) => text).join(' ');
  };
  const { newestEdge, slot } = chart.scene.time;
  const time = /\d\d:\d\d/;
  // Half a slot left of the newest edge is the middle of the newest candle, and half a slot right
  // of it there is none.
  expect(await textsAt(newestEdge - slot / 2)).toMatch(time);
  expect(await textsAt(newestEdge + slot / 2)).not.toMatch(time);
  chart.viewport.setOffset(chart.scene.time.maxOffset);
  await wait(100);
  const oldest = chart.scene.time.xOf(0);
  expect(await textsAt(oldest)).toMatch(time);
  expect(await textsAt(oldest - slot)).not.toMatch(time);
  fillText.mockRestore();
});

test('scrolls to the newest candle on a tap on the label of the latest price', async () => {
  const { canvas, chart } = await showChart();
  chart.viewport.setOffset(300);
  // The scale is read only after the scrolled chart has been laid out, because the visible prices
  // decide where the label is.
  await wait(100);
  const { main } = chart.scene;
  const y = main.scale.yOf(Number(candles.at(-1)?.close));
  const box = canvas.getBoundingClientRect();
  await drag([{ x: box.right - 30, y: box.top + y }]);
  expect(chart.state.getState().isScrolledBack).toBe(false);
  expect(chart.viewport.cross).toBeNull();
});

test('repaints only the layers that have changed, and none while nothing changes', async () => {
  const { canvas, chart, unmount } = await showChart();
  // A running countdown would repaint the chart even when nothing else changes. The 1200
  // milliseconds below are longer than one of its seconds.
  chart.settings.changeCandle({ showCountDown: false });
  await wait(100);
  const clear = vi.spyOn(CanvasRenderingContext2D.prototype, 'clearRect');
  // The grid, the candles, and the crosshair in front.
  const layers = [...document.querySelectorAll('canvas')];
  const repaintedLayers = () =>
    clear.mock.contexts.map((context) =>
      layers.indexOf((context as CanvasRenderingContext2D).canvas),
    );
  await wait(1200);
  expect(clear).not.toHaveBeenCalled();
  chart.redraw('panes');
  chart.redraw('panes');
  await wait(100);
  // Two requests before the next frame lead to a single repaint of the candles.
  expect(repaintedLayers()).toEqual([1]);
  clear.mockClear();
  chart.viewport.showCross({ x: 100, y: 100 });
  await wait(100);
  // The first appearance of the crosshair isn't checked, only its movement.
  clear.mockClear();
  chart.viewport.showCross({ x: 120, y: 100 });
  await wait(100);
  expect(repaintedLayers()).toEqual([2]);
  clear.mockRestore();
  expect(canvas.width).toBe(Math.ceil(chart.state.getState().size.width * devicePixelRatio));
  await unmount();
  // A change after unmounting must not throw.
  chart.viewport.setOffset(0);
});

test('saves settings that were changed by gestures when the app goes to the background', async () => {
  const { chart } = await showChart();
  chart.settings.changeWithoutSaving({ candleWidth: 3 });
  const save = vi.spyOn(chart.settings, 'save');
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  hidden.mockRestore();
  // The page is visible again by now, so this second event must not save.
  document.dispatchEvent(new Event('visibilitychange'));
  expect(save).toHaveBeenCalledOnce();
});

test('lets the user tap a button that is displayed over the candles', async () => {
  const { chart, getByRole, onButton: onButtonClick } = await showChart();
  await userEvent.click(getByRole('button', { name: 'Enlarge' }));
  expect(onButtonClick).toHaveBeenCalledOnce();
  expect(chart.viewport.cross).toBeNull();
});

test('paints the same chart on a right-to-left page', async () => {
  const chartImage = () => [...document.querySelectorAll('canvas')].at(1)?.toDataURL();
  const first = await showChart();
  const leftToRight = chartImage();
  // Without this, the second canvas on the page would still belong to the first chart.
  await first.unmount();
  document.documentElement.dir = 'rtl';
  await showChart();
  const rightToLeft = chartImage();
  // Reset before the check, so that a failure doesn't leave later tests on a right-to-left page.
  document.documentElement.dir = '';
  // Comparing first keeps two long image strings out of the failure message.
  expect(rightToLeft === leftToRight).toBe(true);
});
