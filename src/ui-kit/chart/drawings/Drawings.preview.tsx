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
const from = (Math.floor(Date.now() / INTERVAL) - COUNT) * INTERVAL;
const candles = randomCandles({ count: COUNT, interval: INTERVAL, from });

interface Content {
  readonly tools: readonly DrawingTool[];
  readonly isChosen?: boolean;
  readonly size?: Size;
}

function Trial({ isChosen = false, size = { width: 220, height: 200 }, tools }: Content) {
  const [chart] = useState(() => {
    const timeBar =
      buildKlineIntervalOptions().find(({ key }) => key === '15m') ?? EMPTY_REQUEST.timeBar;
    const request = { ...EMPTY_REQUEST, instId: 'BTCUSDT', timeBar, precision: 2 };
    const made = createChart();
    const { candle, setting } = made.settings.config;
    made.settings.apply({
      ...made.settings.config,
      main: [],
      sub: [],
      setting: { ...setting, candleWidth: 3, showYAxisTick: false },
      candle: { ...candle, showCountDown: false },
    });
    made.candles.switchTo(request);
    made.candles.merge(request, candles);
    made.setCanvasSize(size);
    const drawings = createDrawings(made);
    const samples = tools.map((tool) => sampleDrawing(tool, made.scene));
    drawings.load(samples);
    if (isChosen) drawings.select(samples[0]?.id ?? null);
    made.setOverlay(drawings);
    return made;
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

const all = Object.keys(allTools) as DrawingTool[];

const preview: Preview = {
  'as on a phone': () => (
    <>
      {(['fib_retracement', 'long_position', 'xabcd_pattern'] as const).map((tool) => (
        <Trial key={tool} tools={[tool]} size={large} isChosen />
      ))}
    </>
  ),
  'every tool': () => (
    <div className="grid grid-cols-2 gap-2">
      {all.map((tool) => (
        <Trial key={tool} tools={[tool]} />
      ))}
    </div>
  ),
  chosen: () => (
    <div className="grid grid-cols-2 gap-2">
      {(['trend_line', 'long_position', 'note', 'brush'] as const).map((tool) => (
        <Trial key={tool} tools={[tool]} isChosen />
      ))}
    </div>
  ),
};

export default preview;
