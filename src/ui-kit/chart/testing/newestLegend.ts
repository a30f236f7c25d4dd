import type { CandleModel } from '../candles/CandleModel';
import { CandleSeries } from '../candles/CandleSeries';
import { Indicator, type IndicatorSpec, type LegendPiece } from '../indicators/Indicator';
import { testTheme } from './testChart';

/** Returns the legend of an indicator for the newest of these candles. */
export function newestLegend(
  spec: IndicatorSpec,
  candles: readonly CandleModel[],
  precision: number,
): LegendPiece[] {
  const series = new CandleSeries();
  series.merge(candles);
  const indicator = new Indicator(spec, spec.defaults(testTheme()));
  indicator.update(series, 0);
  return indicator.legend(series.length - 1, precision);
}
