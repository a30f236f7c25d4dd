import type { CandleSeries } from '../candles/CandleSeries';
import type { KlineHistoryRequest } from '../candles/KlineHistoryRequest';
import type { CandleIndicatorConfig } from '../indicators/candle/candleConfig';
import type { IndicatorSpec } from '../indicators/Indicator';
import type { CandleIndex } from '../units';

export interface Change {
  readonly request: KlineHistoryRequest;
  /** Another symbol's or interval's candles. */
  readonly isAnother: boolean;
}

/** Candles, bricks or columns that are made from the market's candles and drawn instead of them. */
export interface Derivation {
  readonly series: CandleSeries;
  /**
   * Takes in the market's candles from `from` on, or others altogether. Answers from which place on
   * its own have changed.
   */
  update(market: CandleSeries, from: CandleIndex, change: Change): CandleIndex;
}

/** One of the ways in which a chart shows prices. */
export interface ChartType {
  /** Draws them. */
  readonly spec: IndicatorSpec<CandleIndicatorConfig>;
  /** Unless the market's candles are drawn as they are. */
  readonly derivation?: Derivation;
}
