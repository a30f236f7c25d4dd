/*
 * Shows sample drawings on small charts, so that the tools can be compared by eye. Each example
 * creates a real chart, fills it with the same random candles and loads one sample for each of its
 * tools. The samples depend on the chart's scene, so the chart has to be set up completely before
 * they are made.
 */
import { useState } from 'react';
import type { Preview } from '../../preview/Preview';
import { Chart } from '../Chart';
import { EMPTY_REQUEST } from '../candles/KlineHistoryRequest';
import { buildKlineIntervalOptions } from '../candles/klineIntervals';
import { createChart } from '../createChart';
import { randomCandles } from '../testing/randomCandles';
import type { Size } from '../units';
import { createDrawings } from './createDrawings';
import { sampleDrawing } from './testing/sampleDrawing';
import { tools as allTools } from './tools/tools';
import type { DrawingTool } from './types';

const INTERVAL = 900_000;
const COUNT = 120;
/**
 * The last candle opens one interval before the current one: at 10:07 it is the candle of 9:45,
 * and the first one opens 119 intervals earlier.
 */
const from = (Math.floor(Date.now() / INTERVAL) - COUNT) * INTERVAL;
const candles = randomCandles({ count: COUNT, interval: INTERVAL, from });

interface ExampleChartProps {
  readonly tools: readonly DrawingTool[];
  readonly isSelected?: boolean;
  readonly size?: Size;
}

function ExampleChart({
  isSelected = false,
  size = { width: 220, height: 200 },
  tools,
}: ExampleChartProps) {
  // The initialiser runs once for each mounted example, so later changes to `tools`, `size` or
  // `isSelected` don't affect its chart.
  const [chart] = useState(() => {
    const timeBar =
      buildKlineIntervalOptions().find(({ key }) => key === '15m') ?? EMPTY_REQUEST.timeBar;
    const request = { ...EMPTY_REQUEST, instId: 'BTCUSDT', timeBar, precision: 2 };
    const newChart = createChart();
    const { candle, setting } = newChart.settings.config;
    // Removes the indicators, axis ticks and countdown and makes the candles narrow, which leaves
    // more room for the drawing.
    newChart.settings.apply({
      ...newChart.settings.config,
      main: [],
      sub: [],
      setting: { ...setting, candleWidth: 3, showYAxisTick: false },
      candle: { ...candle, showCountDown: false },
    });
    newChart.candles.switchTo(request);
    newChart.candles.merge(request, candles);
    newChart.setCanvasSize(size);
    const drawings = createDrawings(newChart);
    // Needs the candles and the canvas size from above, because a sample is placed using the
    // scene.
    const samples = tools.map((tool) => sampleDrawing(tool, newChart.scene));
    drawings.load(samples);
    // Has to follow `load`, which clears the selection and provides the list in which the id is
    // looked up.
    if (isSelected) drawings.select(samples[0]?.id ?? null);
    newChart.setOverlay(drawings);
    return newChart;
  });
  return (
    <figure className="text-12 text-secondary">
      <div style={{ height: size.height }}>
        <Chart chart={chart} fill />
      </div>
      <figcaption>{tools.join(', ')}</figcaption>
    </figure>
  );
}

const large = { width: 390, height: 460 };

/**
 * The cast is needed because `Object.keys` returns plain strings.
 */
const all = Object.keys(allTools) as DrawingTool[];

const preview: Preview = {
  'as on a phone': () => (
    <>
      {(['fib_retracement', 'long_position', 'xabcd_pattern'] as const).map((tool) => (
        <ExampleChart key={tool} tools={[tool]} size={large} isSelected />
      ))}
    </>
  ),
  'every tool': () => (
    <div className="grid grid-cols-2 gap-2">
      {all.map((tool) => (
        <ExampleChart key={tool} tools={[tool]} />
      ))}
    </div>
  ),
  selected: () => (
    <div className="grid grid-cols-2 gap-2">
      {(['trend_line', 'long_position', 'note', 'brush'] as const).map((tool) => (
        <ExampleChart key={tool} tools={[tool]} isSelected />
      ))}
    </div>
  ),
};

export default preview;
