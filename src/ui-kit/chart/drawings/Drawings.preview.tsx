import { useState } from 'react';
import type { Preview } from '../../preview/Preview';
import { Chart } from '../Chart';
import { EMPTY_REQUEST } from '../candles/KlineHistoryRequest';
import { buildKlineIntervalOptions } from '../candles/klineIntervals';
import { createChart } from '../createChart';
import { randomCandles } from '../testing/randomCandles';
import { createDrawings } from './createDrawings';
import { sampleDrawing } from './testing/sampleDrawing';
import { tools } from './tools/tools';
import type { DrawingTool } from './types';

const INTERVAL = 900_000;
const COUNT = 120;
const from = (Math.floor(Date.now() / INTERVAL) - COUNT) * INTERVAL;
const candles = randomCandles({ count: COUNT, interval: INTERVAL, from });

function Trial({ isChosen = false, tool }: { tool: DrawingTool; isChosen?: boolean }) {
  const [chart] = useState(() => {
    const timeBar =
      buildKlineIntervalOptions().find(({ key }) => key === '15m') ?? EMPTY_REQUEST.timeBar;
    const request = { ...EMPTY_REQUEST, instId: 'BTCUSDT', timeBar, precision: 2 };
    const made = createChart();
    const { candle, setting } = made.settings.config;
    made.settings.apply({
      ...{ ...made.settings.config, main: [], sub: [] },
      setting: { ...setting, candleWidth: 3, showYAxisTick: false },
      candle: { ...candle, showCountDown: false },
    });
    made.candles.switchTo(request);
    made.candles.merge(request, candles);
    made.setCanvasSize({ width: 220, height: 200 });
    const drawings = createDrawings(made);
    const drawing = sampleDrawing(tool, made.scene);
    drawings.load([drawing]);
    if (isChosen) drawings.select(drawing.id);
    made.setOverlay(drawings);
    return made;
  });
  return (
    <figure className="text-12 text-secondary">
      <div className="h-50">
        <Chart chart={chart} fill />
      </div>
      <figcaption>{tool}</figcaption>
    </figure>
  );
}

const all = Object.keys(tools) as DrawingTool[];

const preview: Preview = {
  'every tool': () => (
    <div className="grid grid-cols-2 gap-2">
      {all.map((tool) => (
        <Trial key={tool} tool={tool} />
      ))}
    </div>
  ),
  chosen: () => (
    <div className="grid grid-cols-2 gap-2">
      {(['trend_line', 'long_position', 'note', 'brush'] as const).map((tool) => (
        <Trial key={tool} tool={tool} isChosen />
      ))}
    </div>
  ),
};

export default preview;
