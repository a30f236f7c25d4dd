import { errorText, log } from '@/platform/log';
import type { CandleIndicatorConfig } from '../indicators/candle/candleConfig';
import type { ChartTheme } from './ChartTheme';
import type { StoredConfig } from './chartConfig';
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

const isColour = (value: unknown) => typeof value === 'string' && value.startsWith('#');

/** The same values, with the colours that stand in the same places of the other. */
function inColoursOf<T>(other: T, value: T): T {
  if (isColour(value)) return other;
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
  const entries = Object.entries(value).map(([name, member]) => [
    name,
    inColoursOf((other as Record<string, unknown> | null)?.[name] ?? member, member),
  ]);
  return Object.fromEntries(entries) as T;
}

/** What is marked is the user's choice; how large the newest price is written isn't. */
const writtenAs = (usual: CandleIndicatorConfig, candle: CandleIndicatorConfig) => ({
  ...candle,
  latest: { ...candle.latest, text: usual.latest.text },
  countDown: usual.countDown,
});

/** Colours and hair lines follow the look; what the user has set stays. */
export function applyChartTheme(config: StoredConfig, theme: ChartTheme): ChartConfig {
  const themed = defaultChartConfig(theme);
  const { background } = themed.setting.ticksText;
  const ticksText = { ...config.setting.ticksText, background };
  const setting = { ...config.setting, pixel: theme.pixel, ticksText };
  return inColoursOf(themed, {
    ...config,
    setting,
    grid: { ...themed.grid, show: config.grid.show },
    candle: config.candle ? writtenAs(themed.candle, config.candle) : themed.candle,
  });
}
