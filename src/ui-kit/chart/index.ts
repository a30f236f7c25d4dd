export { Chart } from './Chart';
export type { ChartController } from './ChartController';
export {
  CandleFeed,
  type CandleListener,
  type CandlePage,
  type CandleSupply,
  FIRST_CANDLES,
} from './candles/CandleFeed';
export type { CandleModel, TradeMark } from './candles/CandleModel';
export type { KlineHistoryRequest } from './candles/KlineHistoryRequest';
export { buildKlineIntervalOptions } from './candles/klineIntervals';
export { readCandle } from './candles/readCandle';
export { closeTimeOf, type TimeBar } from './candles/TimeBar';
export { createChart } from './createChart';
export { indicatorName, offeredIndicators } from './indicators/registry';
export { pictureOf } from './pictureOf';
