export { Chart } from './Chart';
export type { ChartController } from './ChartController';
export type { CandleModel } from './candles/CandleModel';
export {
  type CandleLoadState,
  dataKey,
  type KlineHistoryRequest,
  requestWithoutCursors,
} from './candles/KlineHistoryRequest';
export { buildKlineIntervalOptions } from './candles/klineIntervals';
export { closeTimeOf, type TimeBar } from './candles/TimeBar';
export type { TradeMark } from './candles/TradeMark';
export { createChart } from './createChart';
export { indicatorName, offeredIndicators } from './indicators/registry';
