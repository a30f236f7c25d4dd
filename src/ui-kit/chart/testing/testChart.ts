import { ChartController } from '../ChartController';
import type { CandleModel } from '../candles/CandleModel';
import { EMPTY_REQUEST, type KlineHistoryRequest } from '../candles/KlineHistoryRequest';
import { buildKlineIntervalOptions } from '../candles/klineIntervals';
import { buildChartTheme, type ChartTheme } from '../config/ChartTheme';

export const testTheme = (colourScheme: ChartTheme['colourScheme'] = 'dark', colour = '#123456') =>
  buildChartTheme(colourScheme, () => colour, { width: 390, height: 844, pixelRatio: 2 });

export const testRequest = (key = '1m', instId = 'BTCUSDT'): KlineHistoryRequest => {
  const timeBar = buildKlineIntervalOptions().find((option) => option.key === key);
  return { ...EMPTY_REQUEST, instId, precision: 2, timeBar: timeBar ?? EMPTY_REQUEST.timeBar };
};

/** Creates a chart with these candles. Its configuration is saved in `stored`. */
export function testChart(candles: readonly CandleModel[], stored = new Map<string, string>()) {
  const chart = new ChartController({
    theme: testTheme(),
    storage: {
      read: (key) => stored.get(key) ?? null,
      write: (key, text) => stored.set(key, text),
    },
    now: () => 0,
  });
  chart.setMainSize({ width: 390, height: 360 });
  chart.candles.switchTo(testRequest());
  chart.candles.merge(testRequest(), candles);
  return chart;
}
