import type { CandleSeries } from '../candles/CandleSeries';
import type { ChartTheme } from '../config/ChartTheme';
import type { ChartConfig } from '../config/chartConfig';
import { candle } from './candle/candle';
import { Indicator } from './Indicator';
import { type IndicatorPlace, indicatorSpecs } from './registry';
import { timeAxis } from './time/timeAxis';

export type ShownIndicators = Readonly<
  Record<IndicatorPlace | 'candle' | 'time', readonly Indicator[]>
>;

export const NOTHING_SHOWN: ShownIndicators = {
  candle: [],
  time: [],
  main: [],
  sub: [],
  trade: [],
};

/** What the configuration asks for; indicators that were shown before keep their values. */
export function showIndicators(
  config: ChartConfig,
  theme: ChartTheme,
  candles: CandleSeries,
  before: ShownIndicators,
): ShownIndicators {
  const shownAt = (place: IndicatorPlace) =>
    config[place].flatMap(({ id }) => {
      const spec = indicatorSpecs[place].find(({ key }) => key.id === id);
      if (!spec) return [];
      const known = before[place].find((indicator) => indicator.spec === spec);
      return known ?? calculated(new Indicator(spec, spec.defaults(theme)), candles);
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
