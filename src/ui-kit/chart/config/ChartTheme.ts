import type { Size } from '../units';
import { type Colour, withAlpha } from './colour';

/** Colours and sizes from which the default configuration is built. */
export interface ChartTheme {
  readonly colourScheme: 'light' | 'dark';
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

const coloursOf = (appColour: (variable: `--${string}`) => Colour) => ({
  rise: appColour('--color-rise'),
  fall: appColour('--color-fall'),
  text: appColour('--text-color-primary'),
  axisText: appColour('--text-color-secondary'),
  /** Keeps numbers legible over candles. */
  axisBackground: withAlpha(appColour('--background-color-page'), 0.8),
  gridLine: appColour('--border-color-line'),
  priceLine: appColour('--text-color-secondary'),
  crossLine: appColour('--text-color-primary'),
  crossText: appColour('--text-color-on-strong'),
  crossTextBackground: appColour('--background-color-strong'),
  tooltipBackground: withAlpha(appColour('--background-color-fill'), 0.94),
  tooltipBorder: appColour('--border-color-line-strong'),
  lastPriceBackground: withAlpha(appColour('--background-color-fill-strong'), 0.9),
  countDownBackground: appColour('--background-color-fill-strong'),
  /** Closing price and average, when painted as lines instead of candles. */
  todayClose: '#4d78ffff' as Colour,
  todayAverage: '#ff9933ff' as Colour,
  drawing: '#448affff' as Colour,
  drawingLabel: '#2196f3ff' as Colour,
});

export const buildChartTheme = (
  colourScheme: ChartTheme['colourScheme'],
  appColour: AppColour,
  screen: Size & { readonly pixelRatio: number },
): ChartTheme => ({
  colourScheme,
  scale: Math.min(screen.width / 750, Math.max(screen.height, 700) / 1625),
  pixel: 1 / screen.pixelRatio,
  colours: coloursOf((variable) => toColour(appColour(variable))),
});
