export { Chart } from './Chart';
export type { ChartController } from './ChartController';
export {
  CandleFeed,
  type CandleListener,
  type CandlePageRequest,
  INITIAL_CANDLE_COUNT,
} from './candles/CandleFeed';
export type { CandleModel, TradeMark } from './candles/CandleModel';
export { buildKlineIntervalOptions } from './candles/klineIntervals';
export { readCandle } from './candles/readCandle';
export type { TimeBar } from './candles/TimeBar';
export { chartToDataUrl } from './chartToDataUrl';
export { createChart } from './createChart';
export { indicatorName, offeredIndicators } from './indicators/registry';
