/*
 * Shows the chart with generated candles in states that are hard to draw, such as a gap, a single
 * candle, constant prices or no data. `ExampleChart` builds a complete chart from its props, and
 * each entry of `preview` renders it with other candles, indicators or precision.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { Chart } from './Chart';
import type { CandleModel } from './candles/CandleModel';
import { EMPTY_REQUEST } from './candles/KlineHistoryRequest';
import { buildKlineIntervalOptions } from './candles/klineIntervals';
import { indicatorKeysCodec } from './config/IndicatorKey';
import { createChart } from './createChart';
import { randomCandles } from './testing/randomCandles';

interface ExampleChartProps {
  candles: CandleModel[];
  precision?: number;
  interval?: string;
  main?: string[];
  sub?: string[];
}

function ExampleChart({
  candles,
  interval = '15m',
  main = ['ma'],
  precision = 2,
  sub = ['volMa'],
}: ExampleChartProps) {
  // The initializer runs only on the first render, so later changes of the props don't reach this
  // chart.
  const [chart] = useState(() => {
    const timeBar =
      buildKlineIntervalOptions().find(({ key }) => key === interval) ?? EMPTY_REQUEST.timeBar;
    const request = { ...EMPTY_REQUEST, instId: 'BTCUSDT', timeBar, precision };
    const newChart = createChart();
    const selected = { main: indicatorKeysCodec.read(main), sub: indicatorKeysCodec.read(sub) };
    newChart.settings.apply({ ...newChart.settings.config, ...selected });
    newChart.candles.switchTo(request);
    // The candles are merged with the same request that the chart has just been switched to.
    newChart.candles.merge(request, candles);
    return newChart;
  });
  return <Chart chart={chart} />;
}

const INTERVAL = 900_000;
/**
 * Rounds down to a multiple of 15 minutes, the default interval of `ExampleChart`: at 10:07 the
 * newest candle opens at 10:00. The first of 500 candles starts 499 intervals before that.
 */
const newestOpenTime = Math.floor(Date.now() / INTERVAL) * INTERVAL;
const candles = (count: number, price = 64_000, decimals = 2) =>
  randomCandles({
    count,
    interval: INTERVAL,
    from: newestOpenTime - (count - 1) * INTERVAL,
    price,
    decimals,
  });
/**
 * All four prices are equal, so the price range has no height. The other fields keep their random
 * values.
 */
const flatCandles = candles(50).map((candle) => ({
  ...candle,
  open: '0.00000001',
  high: '0.00000001',
  low: '0.00000001',
  close: '0.00000001',
}));

const oscillators = ['rsi', 'kdj', 'macd'];

const preview: Preview = {
  candles: () => <ExampleChart candles={candles(500)} />,
  'bands and stops, with oscillators': () => (
    <ExampleChart candles={candles(500)} main={['boll', 'sar']} sub={oscillators} />
  ),
  'averages of every kind': () => (
    <ExampleChart candles={candles(500)} main={['ma', 'ema', 'avl']} sub={['macd', 'volMa']} />
  ),
  'small prices, with a gap': () => (
    <ExampleChart candles={candles(300, 0.00001234, 8).toSpliced(270, 12)} precision={8} />
  ),
  'a line of closing prices': () => <ExampleChart candles={candles(500)} interval="Time" />,
  'one candle': () => <ExampleChart candles={candles(1)} sub={oscillators} />,
  'a price that never moves': () => (
    <ExampleChart candles={flatCandles} precision={8} main={['boll', 'sar']} sub={oscillators} />
  ),
  'no candles': () => <ExampleChart candles={[]} />,
};

export default preview;
