import type { TradeMark } from '../candles/CandleModel';
import type { CandleSeries } from '../candles/CandleSeries';
import type { KlineHistoryRequest } from '../candles/KlineHistoryRequest';
import type { ChartConfig } from '../config/chartConfig';
import type { Indicator } from '../indicators/Indicator';
import type { CandleIndex, Millis, Rect } from '../units';
import type { TimeScale } from './TimeScale';
import type { ManualPriceRange, ValueScale } from './ValueScale';

/** One of the horizontal areas that a chart consists of. */
export interface Pane {
  readonly rect: Rect;
  /** Area where values are painted. The rest of the pane is for the legend and for marks. */
  readonly area: Rect;
  readonly scale: ValueScale;
  readonly indicators: readonly Indicator[];
}

/** Positions and values at one moment, from which the chart and the crosshair are painted. */
export interface Scene {
  readonly config: ChartConfig;
  /** Symbol, interval and price precision of the chart. */
  readonly request: KlineHistoryRequest;
  /** Candles that are painted: the market's candles, or what the chart type derives from them. */
  readonly candles: CandleSeries;
  /** Candles of the market, regardless of the chart type. */
  readonly market: CandleSeries;
  readonly tradeMarks: readonly TradeMark[];
  /** Whether the newest loaded candle is up to date with the market. */
  readonly isLive: boolean;
  readonly rect: Rect;
  /** Price range that the user has set. Null if all visible prices are to fit into the pane. */
  readonly manualPriceRange: ManualPriceRange | null;
  readonly time: TimeScale;
  /** The visible candles, from `first` up to and excluding `end`. */
  readonly first: CandleIndex;
  readonly end: CandleIndex;
  readonly main: Pane;
  /** Panes below the main one. The first is the time axis. */
  readonly sub: readonly Pane[];
  readonly now: Millis;
}
