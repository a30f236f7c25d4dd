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
new ChartView(host, chart, true);

const eachFrame = (frames: number, change: (frame: number) => void) =>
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
function show(visible: number) {
  const slot = 390 / visible;
  const spacing = Math.max(slot * 0.2, 1 / devicePixelRatio);
  chart.settings.changeWithoutSaving({ candleWidth: slot - spacing, candleFixedSpacing: spacing });
  chart.view.resetToLatest();
}

window.pan = (frames, visible, reach = count) => {
  const slot = 390 / visible;
  show(visible);
  let step = 3 * slot;
  return eachFrame(frames, () => {
    const { maxOffset, minOffset } = chart.time;
    const next = chart.view.offset + step;
    if (next > Math.min(maxOffset, reach * slot) || next < minOffset) step = -step;
    chart.view.setOffset(chart.view.offset + step);
  });
};

window.draw = (count, visible) => {
  show(visible);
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
  chart.view.resetToLatest();
  return eachFrame(frames, (frame) => {
    if (!newest) return;
    const close = (Number(newest.open) + Math.sin(frame) * 20).toFixed(2);
    chart.candles.merge(request, [{ ...newest, close }]);
  });
};

await document.fonts.ready;
window.ready = true;
