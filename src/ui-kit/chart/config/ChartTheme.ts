import type { Size } from '../units';
import { type Colour, withAlpha } from './colour';

/** Colours and sizes from which the default configuration is built. */
export interface ChartTheme {
  readonly look: 'light' | 'dark';
  /** Factor for sizes, which grows with the screen: 0.52 on a phone that is 390 pixels wide. */
  readonly scale: number;
  /** Size of a physical pixel of the screen, in CSS pixels. */
  readonly pixel: number;
  readonly colours: ReturnType<typeof coloursOf>;
}

type AppColour = (variable: `--${string}`) => string;

/** Converts `#FFF` or `#FFFFFF` to the form `#rrggbbaa`. */
function toColour(hex: string): Colour {
  const digits = hex.trim().slice(1).toLowerCase();
  const full = digits.length < 6 ? digits.replace(/./g, '$&$&') : digits;
  return `#${full.padEnd(8, 'f')}`;
}

const coloursOf = (app: (variable: `--${string}`) => Colour) => ({
  rise: app('--color-rise'),
  fall: app('--color-fall'),
  text: app('--text-color-primary'),
  axisText: app('--text-color-secondary'),
  /** Keeps numbers legible over candles. */
  axisBackground: withAlpha(app('--background-color-page'), 0.8),
  gridLine: app('--border-color-line'),
  priceLine: app('--text-color-secondary'),
  crossLine: app('--text-color-primary'),
  crossText: app('--text-color-on-strong'),
  crossTextBackground: app('--background-color-strong'),
  tooltipBackground: withAlpha(app('--background-color-fill'), 0.94),
  tooltipBorder: app('--border-color-line-strong'),
  lastPriceBackground: withAlpha(app('--background-color-fill-strong'), 0.9),
  countDownBackground: app('--background-color-fill-strong'),
  /** Closing price and average, when painted as lines instead of candles. */
  todayClose: '#4d78ffff' as Colour,
  todayAverage: '#ff9933ff' as Colour,
  drawing: '#448affff' as Colour,
  drawingLabel: '#2196f3ff' as Colour,
});

export const buildChartTheme = (
  look: ChartTheme['look'],
  appColour: AppColour,
  screen: Size & { readonly pixelRatio: number },
): ChartTheme => ({
  look,
  scale: Math.min(screen.width / 750, Math.max(screen.height, 700) / 1625),
  pixel: 1 / screen.pixelRatio,
  colours: coloursOf((variable) => toColour(appColour(variable))),
});
