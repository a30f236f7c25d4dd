import type { ChartTheme } from '../config/ChartTheme';
import { insetsOf, NO_INSETS } from '../config/shapeCodecs';
import type { IndicatorConfig } from './Indicator';

/** For indicators that are painted over the candles. */
export const mainPaneConfig = ({ scale }: ChartTheme): IndicatorConfig => ({
  height: 300 * scale,
  padding: insetsOf(0, 30 * scale),
  tipsPadding: { ...NO_INSETS, left: 28 * scale, top: 2 },
});

/** For indicators with their own pane. The legend is in its top padding. */
export const subPaneConfig: IndicatorConfig = {
  height: 50,
  padding: { ...NO_INSETS, top: 23 },
  tipsPadding: { left: 12, top: 5, right: 12, bottom: 5 },
};
