// /bench/chart.html?n=5000: a chart with 5,000 one-minute candles, moving averages and volume.
import '@/ui-kit/styles.css';
import { initKvStore } from '@/platform/storage';
import { loadAllTexts } from '@/texts';
import { buildKlineIntervalOptions, createChart } from '@/ui-kit/chart';
import { ChartView } from '@/ui-kit/chart/ChartView';
import { createDrawings } from '@/ui-kit/chart/drawings/createDrawings';
import { sampleDrawing } from '@/ui-kit/chart/drawings/testing/sampleDrawing';
import { tools } from '@/ui-kit/chart/drawings/tools/tools';
import type { DrawingTool } from '@/ui-kit/chart/drawings/types';
import { randomCandles } from '@/ui-kit/chart/testing/randomCandles';

declare global {
  interface Window {
    ready?: true;
    /**
     * Pans back and forth by three candles per frame, with `visible` candles in view. `reach`
     * limits how many candles it goes back.
     */
    pan(frames: number, visible: number, reach?: number): Promise<void>;
    /** Adds `count` drawings to the candles where `pan` starts, with all drawing tools in turn. */
    draw(count: number, visible: number): void;
    /** Changes the price of the newest candle in every frame. */
    tick(frames: number): Promise<void>;
  }
}

/** Width of the chart in `chart.html`, in pixels. */
const CHART_WIDTH = 390;

const count = Number(new URLSearchParams(location.search).get('n') ?? 5000);
const candles = randomCandles({ count });
const timeBar = buildKlineIntervalOptions().find(({ key }) => key === '1m');
const host = document.querySelector<HTMLElement>('#chart');
if (!timeBar || !host)
  throw new Error('The page has no element for the chart, or the chart no 1m interval');

const request = {
  instId: 'BTCUSDT',
  timeBar,
  limit: 300,
  precision: 2,
  after: null,
  before: null,
  state: 'none' as const,
};
await initKvStore();
await loadAllTexts();
const chart = createChart();
chart.candles.switchTo(request);
chart.candles.merge(request, candles);
const FILLS_HOST = true;
new ChartView(host, chart, FILLS_HOST);

const runEachFrame = (frames: number, change: (frame: number) => void) =>
  new Promise<void>((resolve) => {
    let frame = 0;
    const step = () => {
      change(frame++);
      if (frame < frames) requestAnimationFrame(step);
      else resolve();
    };
    requestAnimationFrame(step);
  });

const { candleFixedSpacing, candleWidth } = chart.settings.config.setting;

/** Shows the newest candles, `visible` of them. */
function showNewestCandles(visible: number) {
  const widthPerCandle = CHART_WIDTH / visible;
  const spacing = Math.max(widthPerCandle * 0.2, 1 / devicePixelRatio);
  chart.settings.changeWithoutSaving({
    candleWidth: widthPerCandle - spacing,
    candleFixedSpacing: spacing,
  });
  chart.viewport.resetToLatest();
}

window.pan = (frames, visible, reach = count) => {
  const widthPerCandle = CHART_WIDTH / visible;
  showNewestCandles(visible);
  let step = 3 * widthPerCandle;
  return runEachFrame(frames, () => {
    const { maxOffset, minOffset } = chart.time;
    const next = chart.viewport.offset + step;
    if (next > Math.min(maxOffset, reach * widthPerCandle) || next < minOffset) step = -step;
    chart.viewport.setOffset(chart.viewport.offset + step);
  });
};

window.draw = (count, visible) => {
  showNewestCandles(visible);
  const all = (Object.keys(tools) as DrawingTool[]).filter((tool) => tool !== 'measure');
  const drawings = createDrawings(chart);
  drawings.load(
    Array.from({ length: count }, (_, index) =>
      sampleDrawing(all[index % all.length] ?? 'trend_line', chart.scene, {
        left: (index % 7) / 10,
        width: 0.3,
      }),
    ),
  );
  chart.setOverlay(drawings);
};

window.tick = (frames) => {
  const newest = candles.at(-1);
  chart.settings.changeWithoutSaving({ candleWidth, candleFixedSpacing });
  chart.viewport.resetToLatest();
  return runEachFrame(frames, (frame) => {
    if (!newest) return;
    const close = (Number(newest.open) + Math.sin(frame) * 20).toFixed(2);
    chart.candles.merge(request, [{ ...newest, close }]);
  });
};

await document.fonts.ready;
window.ready = true;
