// /bench/chart.html?n=5000: so many candles of one minute, with moving averages and volume.
import '@/ui-kit/styles.css';
import { initKvStore } from '@/platform/storage';
import { buildKlineIntervalOptions, createChart } from '@/ui-kit/chart';
import { ChartView } from '@/ui-kit/chart/ChartView';
import { randomCandles } from '@/ui-kit/chart/testing/randomCandles';

declare global {
  interface Window {
    ready?: true;
    /** Each frame moves the view by three candles, with `visible` of them in view. */
    pan(frames: number, visible: number): Promise<void>;
    /** Each frame changes the price of the newest candle. */
    tick(frames: number): Promise<void>;
  }
}

const count = Number(new URLSearchParams(location.search).get('n') ?? 5000);
const candles = randomCandles({ count });
const timeBar = buildKlineIntervalOptions().find(({ key }) => key === '1m');
const host = document.querySelector<HTMLElement>('#chart');
if (!timeBar || !host) throw new Error('The page is incomplete');

const request = {
  ...{ instId: 'BTCUSDT', timeBar, limit: 300, precision: 2 },
  ...{ after: null, before: null, state: 'none' as const },
};
await initKvStore();
const chart = createChart();
chart.candles.switchTo(request);
chart.candles.merge(request, candles);
new ChartView(host, chart, true);

const eachFrame = (frames: number, change: (frame: number) => void) =>
  new Promise<void>((done) => {
    let frame = 0;
    const step = () => {
      change(frame++);
      if (frame < frames) requestAnimationFrame(step);
      else done();
    };
    requestAnimationFrame(step);
  });

const { candleFixedSpacing, candleWidth } = chart.settings.config.setting;

window.pan = (frames, visible) => {
  const slot = 390 / visible;
  const spacing = Math.max(slot * 0.2, 1 / devicePixelRatio);
  chart.settings.adjust({ candleWidth: slot - spacing, candleFixedSpacing: spacing });
  chart.view.resetToLatest();
  let step = 3 * slot;
  return eachFrame(frames, () => {
    const { maxOffset, minOffset } = chart.time;
    const next = chart.view.offset + step;
    if (next > maxOffset || next < minOffset) step = -step;
    chart.view.setOffset(chart.view.offset + step);
  });
};

window.tick = (frames) => {
  const newest = candles.at(-1);
  chart.settings.adjust({ candleWidth, candleFixedSpacing });
  chart.view.resetToLatest();
  return eachFrame(frames, (frame) => {
    if (!newest) return;
    const close = (Number(newest.open) + Math.sin(frame) * 20).toFixed(2);
    chart.candles.merge(request, [{ ...newest, close }]);
  });
};

await document.fonts.ready;
window.ready = true;
