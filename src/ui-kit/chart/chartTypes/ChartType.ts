import type { CandleSeries } from '../candles/CandleSeries';
import type { KlineHistoryRequest } from '../candles/KlineHistoryRequest';
import type { CandleIndicatorConfig } from '../indicators/candle/candleConfig';
import type { IndicatorSpec } from '../indicators/Indicator';
import type { CandleIndex } from '../units';

export interface MarketChange {
  readonly request: KlineHistoryRequest;
  /** Whether the candles are of another symbol or interval than before. */
  readonly isNewSeries: boolean;
}

/**
 * Candles, bricks or columns that are derived from the market's candles and painted instead of
 * them.
 */
export interface DerivedCandles {
  readonly series: CandleSeries;
  /**
   * Applies changes of the market's candles from index `from` on. Returns the index of the first
   * derived candle that has changed.
   */
  update(market: CandleSeries, from: CandleIndex, change: MarketChange): CandleIndex;
}

/** Way of displaying prices, for example as candles, a line or bricks. */
export interface ChartType {
  /** Paints the prices. */
  readonly spec: IndicatorSpec<CandleIndicatorConfig>;
  /** Missing if the market's candles are painted as they are. */
  readonly derivation?: DerivedCandles;
}
