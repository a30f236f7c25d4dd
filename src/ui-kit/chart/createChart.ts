import { readStored, writeStored } from '@/platform/storage';
import { theme, themeColour } from '../theme';
import { ChartController, type ChartOptions } from './ChartController';
import { buildChartTheme, type ChartTheme } from './config/ChartTheme';

/**
 * Creates a chart in the current theme of the app. Its settings are saved on this device,
 * separately for each user.
 */
export const createChart = (options: Pick<ChartOptions, 'now'> = {}): ChartController =>
  new ChartController({
    ...options,
    theme: currentChartTheme(),
    storage: {
      read: (key) => readStored(key, 'user'),
      write: (key, value) => writeStored(key, value, 'user'),
    },
  });

/** Returns the chart theme for the app's current theme and screen size. */
export const currentChartTheme = (): ChartTheme =>
  buildChartTheme(theme.getState().colourScheme, themeColour, {
    width: innerWidth,
    height: innerHeight,
    pixelRatio: devicePixelRatio,
  });
