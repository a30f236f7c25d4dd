import { theme, themeColour } from '../../theme';
import { buildChartTheme, type ChartTheme } from './ChartTheme';

/** The look of the app as it is now, for charts. */
export const currentChartTheme = (): ChartTheme =>
  buildChartTheme(theme.getState().look, themeColour, {
    width: innerWidth,
    height: innerHeight,
    pixelRatio: devicePixelRatio,
  });
