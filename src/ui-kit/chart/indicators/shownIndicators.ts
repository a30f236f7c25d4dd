/*
 * Turns the selection in a configuration into indicators with calculated values, grouped by place.
 * Each selected id is looked up among the specs of its place, then matched with an indicator from
 * the previous result, and created only if there is none. The caller keeps the result and passes
 * it in as `previous` next time, starting with `NO_INDICATORS`.
 */
import type { CandleSeries } from '../candles/CandleSeries';
import type { ChartTheme } from '../config/ChartTheme';
import type { ChartConfig } from '../config/chartConfig';
import type { CandleIndicatorConfig } from './candle/candleConfig';
import { Indicator, type IndicatorSpec } from './Indicator';
import { configureIndicator, type IndicatorSettingsById } from './indicatorSettings';
import { type IndicatorPlace, indicatorSpecs } from './registry';
import { timeAxis } from './time/timeAxis';

export type ShownIndicators = Readonly<
  Record<IndicatorPlace | 'candle' | 'time', readonly Indicator[]>
>;

export const NO_INDICATORS: ShownIndicators = {
  candle: [],
  time: [],
  main: [],
  sub: [],
  trade: [],
};

interface IndicatorOptions {
  /** Paints the prices. */
  readonly candle: IndicatorSpec<CandleIndicatorConfig>;
  readonly indicatorSettings: IndicatorSettingsById;
}

/**
 * Returns the indicators that are selected in the configuration. Indicators that were shown before
 * are reused, with their values.
 */
export function buildShownIndicators(
  config: ChartConfig,
  theme: ChartTheme,
  candles: CandleSeries,
  previous: ShownIndicators,
  { candle, indicatorSettings }: IndicatorOptions,
): ShownIndicators {
  // Keeps the order of the configuration. An id that is not registered for this place is dropped,
  // such as `rsi` under `main`.
  const indicatorsAt = (place: IndicatorPlace) =>
    config[place].flatMap(({ id }) => {
      const spec = indicatorSpecs[place].find(({ key }) => key.id === id);
      if (!spec) return [];
      // Matches by spec alone, so a reused indicator keeps the settings and theme it was created
      // with. New ones reach it only if `previous` lacks it.
      const existing = previous[place].find((indicator) => indicator.spec === spec);
      return (
        existing ??
        withValues(new Indicator(spec, configureIndicator(spec, theme, indicatorSettings)), candles)
      );
    });
  // The candle indicator is created on every call, from the current `config.candle`. The time axis
  // has no columns, so it needs no first calculation.
  return {
    candle: [withValues(new Indicator(candle, config.candle), candles)],
    time:
      previous.time.length > 0
        ? previous.time
        : [new Indicator(timeAxis, timeAxis.defaults(theme))],
    main: indicatorsAt('main'),
    sub: indicatorsAt('sub'),
    trade: indicatorsAt('trade'),
  };
}

function withValues(indicator: Indicator, candles: CandleSeries): Indicator {
  // Starts at 0 because a new indicator has no earlier values to continue from.
  indicator.update(candles, 0);
  return indicator;
}
