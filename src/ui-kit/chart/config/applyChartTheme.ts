import type { ChartTheme } from './ChartTheme';
import type { ChartConfig, StoredConfig } from './chartConfig';
import { defaultChartConfig } from './defaultConfig';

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
    candle: config.candle ?? themed.candle,
  });
}
