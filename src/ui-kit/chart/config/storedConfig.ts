import { errorText, log } from '@/platform/log';
import { applyChartTheme } from './applyChartTheme';
import type { ChartTheme } from './ChartTheme';
import { type ChartConfig, chartConfigCodec } from './chartConfig';
import { defaultChartConfig, klineConfigStorageKey } from './defaultConfig';

/** Where the configuration is kept: the device's settings, or nowhere on a page for trials. */
export interface ChartStorage {
  read(key: string): string | null;
  write(key: string, text: string): void;
}

/** The configuration of the look in force; a broken one counts as none and stays as it is. */
export function loadChartConfig(storage: ChartStorage, theme: ChartTheme): ChartConfig {
  const text = storage.read(klineConfigStorageKey(theme));
  if (!text) return defaultChartConfig(theme);
  try {
    return applyChartTheme(chartConfigCodec.read(JSON.parse(text)), theme);
  } catch (error) {
    log.error(`getKlineConfig error:${errorText(error)}`);
    return defaultChartConfig(theme);
  }
}

export const saveChartConfig = (storage: ChartStorage, config: ChartConfig) =>
  storage.write(config.key, JSON.stringify(chartConfigCodec.write(config)));
