import { describeError, log } from '@/platform/log';
import type { CandleIndicatorConfig } from '../indicators/candle/candleConfig';
import type { ChartTheme } from './ChartTheme';
import type { StoredConfig } from './chartConfig';
import { type ChartConfig, chartConfigCodec } from './chartConfig';
import { defaultChartConfig, klineConfigStorageKey } from './defaultConfig';

/** Storage for the chart configuration: the device's storage, or only the page's memory. */
export interface ChartStorage {
  read(key: string): string | null;
  write(key: string, text: string): void;
}

/**
 * Returns the saved configuration for this theme, or the default if it is missing or invalid.
 * Invalid data is left in the storage.
 */
export function loadChartConfig(storage: ChartStorage, theme: ChartTheme): ChartConfig {
  const text = storage.read(klineConfigStorageKey(theme));
  if (!text) return defaultChartConfig(theme);
  try {
    return applyChartTheme(chartConfigCodec.read(JSON.parse(text)), theme);
  } catch (error) {
    log.error(`getKlineConfig error:${describeError(error)}`);
    return defaultChartConfig(theme);
  }
}

export const saveChartConfig = (storage: ChartStorage, config: ChartConfig) =>
  storage.write(config.key, JSON.stringify(chartConfigCodec.write(config)));

const isColour = (value: unknown) => typeof value === 'string' && value.startsWith('#');

/** Returns `value` with the colours that `other` has in the same places. */
function withColoursOf<T>(other: T, value: T): T {
  if (isColour(value)) return other;
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
  const entries = Object.entries(value).map(([name, member]) => [
    name,
    withColoursOf((other as Record<string, unknown> | null)?.[name] ?? member, member),
  ]);
  return Object.fromEntries(entries) as T;
}

/**
 * Keeps the price marks that the user has chosen, but resets the text styles of the latest price
 * and the countdown, which the user can't choose.
 */
const withDefaultTextStyles = (defaults: CandleIndicatorConfig, candle: CandleIndicatorConfig) => ({
  ...candle,
  latest: { ...candle.latest, text: defaults.latest.text },
  countDown: defaults.countDown,
});

/**
 * Applies the colours and hairlines of a theme to a saved configuration, and keeps the user's
 * settings.
 */
export function applyChartTheme(config: StoredConfig, theme: ChartTheme): ChartConfig {
  const defaults = defaultChartConfig(theme);
  const { background } = defaults.setting.ticksText;
  const ticksText = { ...config.setting.ticksText, background };
  const setting = { ...config.setting, pixel: theme.pixel, ticksText };
  return withColoursOf(defaults, {
    ...config,
    setting,
    grid: { ...defaults.grid, show: config.grid.show },
    candle: config.candle ? withDefaultTextStyles(defaults.candle, config.candle) : defaults.candle,
  });
}
