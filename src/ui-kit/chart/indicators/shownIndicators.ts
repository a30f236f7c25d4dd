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

interface Choices {
  /** Paints the prices. */
  readonly candle: IndicatorSpec<CandleIndicatorConfig>;
  readonly studies: IndicatorSettingsById;
}

/**
 * Returns the indicators that are selected in the configuration. Those that were shown before are
 * reused, with their values.
 */
export function buildShownIndicators(
  config: ChartConfig,
  theme: ChartTheme,
  candles: CandleSeries,
  before: ShownIndicators,
  { candle, studies }: Choices,
): ShownIndicators {
  const shownAt = (place: IndicatorPlace) =>
    config[place].flatMap(({ id }) => {
      const spec = indicatorSpecs[place].find(({ key }) => key.id === id);
      if (!spec) return [];
      const known = before[place].find((indicator) => indicator.spec === spec);
      return (
        known ?? calculated(new Indicator(spec, configureIndicator(spec, theme, studies)), candles)
      );
    });
  return {
    candle: [calculated(new Indicator(candle, config.candle), candles)],
    time:
      before.time.length > 0 ? before.time : [new Indicator(timeAxis, timeAxis.defaults(theme))],
    main: shownAt('main'),
    sub: shownAt('sub'),
    trade: shownAt('trade'),
  };
}

function calculated(indicator: Indicator, candles: CandleSeries): Indicator {
  indicator.update(candles, 0);
  return indicator;
}
