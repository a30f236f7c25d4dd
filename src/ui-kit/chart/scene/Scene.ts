import type { TradeMark } from '../candles/CandleModel';
import type { CandleSeries } from '../candles/CandleSeries';
import type { KlineHistoryRequest } from '../candles/KlineHistoryRequest';
import type { ChartConfig } from '../config/chartConfig';
import type { Indicator } from '../indicators/Indicator';
import type { CandleIndex, Millis, Rect } from '../units';
import type { TimeScale } from './TimeScale';
import type { PriceAxis, ValueScale } from './ValueScale';

/** One of the strips that a chart is made of. */
export interface Pane {
  readonly rect: Rect;
  /** Where values are drawn: the rest is for the legend and for marks. */
  readonly area: Rect;
  readonly scale: ValueScale;
  readonly indicators: readonly Indicator[];
}

/** Where everything stands at one moment. The picture and the cross-hair are drawn from it. */
export interface Scene {
  readonly config: ChartConfig;
  readonly request: KlineHistoryRequest;
  /** What is drawn: the market's candles, or what the chart type makes of them. */
  readonly candles: CandleSeries;
  /** The market's candles, whatever is drawn of them. */
  readonly market: CandleSeries;
  readonly tradeMarks: readonly TradeMark[];
  /** The newest candle held is also the market's. */
  readonly isLive: boolean;
  readonly rect: Rect;
  /** Otherwise all prices in view have room. */
  readonly priceAxis: PriceAxis | null;
  readonly time: TimeScale;
  /** The candles in view, `end` excluded. */
  readonly first: CandleIndex;
  readonly end: CandleIndex;
  readonly main: Pane;
  /** Below the main pane, the time axis first. */
  readonly sub: readonly Pane[];
  readonly now: Millis;
}
