import { readStored, writeStored } from '@/platform/storage';
import { ChartController, type ChartOptions } from './ChartController';
import { currentChartTheme } from './config/currentChartTheme';

/** A chart in the look of the app that remembers on this device what the user chooses. */
export const createChart = (options: Pick<ChartOptions, 'now'> = {}): ChartController =>
  new ChartController({
    ...options,
    theme: currentChartTheme(),
    storage: { read: readStored, write: writeStored },
  });
