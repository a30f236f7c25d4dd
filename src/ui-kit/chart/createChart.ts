import { readStored, writeStored } from '@/platform/storage';
import { theme, themeColour } from '../theme';
import { ChartController, type ChartOptions } from './ChartController';
import { buildChartTheme, type ChartTheme } from './config/ChartTheme';

/** A chart in the look of the app that remembers on this device what each user chooses. */
export const createChart = (options: Pick<ChartOptions, 'now'> = {}): ChartController =>
  new ChartController({
    ...options,
    theme: currentChartTheme(),
    storage: {
      read: (key) => readStored(key, 'user'),
      write: (key, value) => writeStored(key, value, 'user'),
    },
  });

/** The look of the app as it is now, for charts. */
export const currentChartTheme = (): ChartTheme =>
  buildChartTheme(theme.getState().look, themeColour, {
    width: innerWidth,
    height: innerHeight,
    pixelRatio: devicePixelRatio,
  });
