import type { ChartTheme } from '../config/ChartTheme';
import { insetsOf, NO_INSETS } from '../config/shapes';
import type { IndicatorConfig } from './Indicator';

/** For indicators drawn over the candles. */
export const mainPaneConfig = ({ scale }: ChartTheme): IndicatorConfig => ({
  height: 300 * scale,
  padding: insetsOf(0, 30 * scale),
  tipsPadding: { ...NO_INSETS, left: 28 * scale, top: 2 },
});

/** For those in a pane of their own, with the legend in its top padding. */
export const subPaneConfig: IndicatorConfig = {
  height: 50,
  padding: { ...NO_INSETS, top: 23 },
  tipsPadding: { left: 12, top: 5, right: 12, bottom: 5 },
};
