/*
 * Creates the chart when the app sends its parameters, and turns later messages from the parent
 * window into method calls on it.
 */
import { createDrawings } from '@/ui-kit/chart/drawings/createDrawings';
import './page.css';
import { ChartPage } from './ChartPage';
import type { PageCall, PageCalls, WebChartParams } from './protocol';

declare global {
  interface Window {
    chartAPI?: ChartPage;
    receiveAppParams?(params: WebChartParams): void;
  }
}

const host = document.getElementById('chart');

window.receiveAppParams = (params) => {
  // Further parameters are ignored once the chart exists.
  if (host && !window.chartAPI) window.chartAPI = new ChartPage(host, params, createDrawings);
};

addEventListener('message', ({ data, origin, source }: MessageEvent<PageCall>) => {
  if (source !== parent || origin !== location.origin) return;
  const { call, values } = data;
  // Until then, `chartAPI` is undefined and other calls have no effect.
  const target = call === 'receiveAppParams' ? window : window.chartAPI;
  const run = (target as Partial<PageCalls> | undefined)?.[call] as
    | ((...values: readonly unknown[]) => void)
    | undefined;
  run?.apply(target, values);
});
