export { Chart } from './Chart';
export type { ChartController } from './ChartController';
export type { CandleModel, TradeMark } from './candles/CandleModel';
export type { KlineHistoryRequest } from './candles/KlineHistoryRequest';
export { buildKlineIntervalOptions } from './candles/klineIntervals';
export { closeTimeOf, type TimeBar } from './candles/TimeBar';
export { createChart } from './createChart';
export { indicatorName, offeredIndicators } from './indicators/registry';
